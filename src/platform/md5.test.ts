import { md5 } from './md5.web';

// The lengths around a block's end, where the padding grows by a block.
test.each([
  [0, 'd41d8cd98f00b204e9800998ecf8427e'],
  [55, 'ef1772b6dff9a122358552954ad0df65'],
  [56, '3b0c8ac703f828b04c6c197006d17218'],
  [64, '014842d480b571495a4a0363793f7367'],
])('%i times "a"', (length, hash) => expect(md5(new Uint8Array(length).fill(97))).toBe(hash));
