/*
 * Checks the defaults that fromAsset fills in and how keepFitting weighs size and count, down to
 * the words of the remark.
 */
import type { PickedItem } from '#/platform/pickers';
import { fromAsset, fromDocument, keepFitting } from './pickedFiles';

const MB = 1 << 20;

/**
 * Whatever a picker may leave out is null here, so a test names just the field it is about.
 */
const item = (fields: Partial<PickedItem> = {}): PickedItem => ({
  uri: 'file:///cache/1',
  name: null,
  type: null,
  size: null,
  video: false,
  ...fields,
});

test('a photo without a name is called after its moment', () => {
  jest.useFakeTimers({ now: new Date('2026-12-17T18:34:19Z') });
  expect(fromAsset(item())).toMatchObject({
    file: { name: 'photo-2026-12-17-18-34-19.jpg', type: 'image/jpeg' },
    preview: 'file:///cache/1',
  });
  jest.useRealTimers();
});

// Each row gives the sizes, how many more files fit, how many are kept and the remark. A null size
// passes, since it can't be compared.
test.each<[string, (number | null)[], number, number, string | null]>([
  ['all that fit', [MB, null], 10, 2, null],
  ['no file over the limit', [30 * MB, MB], 10, 1, 'One file is over the 25 MB limit.'],
  ['nothing when all are too large', [30 * MB, 26 * MB], 10, 0, 'Some files are over the 25 MB limit.'],
  ['no more than ten', [MB, MB, MB, MB], 2, 2, 'Up to 10 files go with one message.'],
  ['none when there are ten already', [MB], 0, 0, 'Up to 10 files go with one message.'],
])('the message takes %s', (_, sizes, left, kept, remark) => {
  const picked = sizes.map((size) => fromDocument(item({ size })));
  const fitting = keepFitting(picked, { maxBytes: 25 * MB, left });
  expect([fitting.files.length, fitting.remark]).toEqual([kept, remark]);
});
