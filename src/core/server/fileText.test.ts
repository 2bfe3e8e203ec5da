import { loadText } from './fileText';

/** An exchange that ends as a test says. */
function answering(status: number, responseText: string, whole = true) {
  globalThis.XMLHttpRequest = class {
    status = status;
    responseText = responseText;
    onload = () => {};
    onerror = () => {};
    open() {}
    send() {
      // Ends the exchange only after loadText has returned its promise, as a real one would.
      setTimeout(() => (whole ? this.onload() : this.onerror()));
    }
  } as unknown as typeof XMLHttpRequest;
}

test('gives a text without the sign for its encoding', async () => {
  answering(200, '\uFEFFname,size');
  await expect(loadText('https://harbor.example/a.csv')).resolves.toBe('name,size');
});

// The broken file has status 200 and some text, yet must fail, with status 0.
test.each([
  ['breaks half-way', 200, '<p>Half a', false, 0],
  ['is refused', 404, 'Not found', true, 404],
])('fails where the file %s', async (_, answered, text, whole, status) => {
  answering(answered, text, whole);
  await expect(loadText('https://harbor.example/a.html')).rejects.toMatchObject({ status });
});
