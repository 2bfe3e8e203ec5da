/*
 * Runs the queue against a fake sendFiles whose promises the tests settle by hand, so that answers
 * can come late, out of order or as errors. open builds a queue with one screen showing it and
 * records the calls and whatever is given back. The mocked alert stores its question, and press
 * taps one of its buttons. Settling a call and pressing a button both wait for a timer, so they
 * have to be awaited before the rows are checked.
 */
import type { MessageRecord } from '#/core/records/messages';
import { ApiError } from '#/core/server/request';
import type { AlertQuestion } from '#/platform/types';
import { createQueue, type SendRequest } from './queue';

/**
 * Jest lifts the mock below above the imports and lets its factory use an outer variable only if
 * the name begins with "mock".
 */
let mockQuestion: AlertQuestion | undefined;
jest.mock('#/platform/alert', () => ({
  askAlert: (question: AlertQuestion) => {
    mockQuestion = question;
  },
}));

/**
 * A local file is uploaded with the message, while a shared one is already on the server and goes
 * by its id.
 */
const LOCAL = { kind: 'local', key: '1', file: { uri: 'file:a', name: 'a.png', type: 'image/png' } } as const;
const SHARED = { kind: 'shared', key: '2', id: 'f2', name: 'b.pdf', contentType: '', size: 1 } as const;
const GENERAL = { roomId: 'general', parentId: null };

beforeEach(() => {
  mockQuestion = undefined;
});

/** A queue whose calls are answered by hand, in any order. */
function open() {
  const calls: {
    files: string[];
    options: { onProgress?: (fraction: number) => void };
    accept: () => Promise<void>;
    refuse: (error: unknown) => Promise<void>;
  }[] = [];
  const returned: SendRequest[] = [];
  const queue = createQueue({
    sendFiles: (_room, files, _body, _parent, options = {}) =>
      new Promise((resolve, reject) => {
        // A timer fires after the promise callbacks that are waiting, so the queue has dealt with
        // the answer by the time this resolves.
        const settled = () => new Promise<void>((done) => setTimeout(done));
        calls.push({
          files: files.map(({ name }) => name),
          options,
          accept: () => {
            // The queue reads nothing but the id from the answer, so an empty object will do.
            resolve({} as never);
            return settled();
          },
          refuse: (error) => {
            reject(error);
            return settled();
          },
        });
      }),
    keep: () => () => {},
    giveBack: (_place, unsent) => returned.push(...unsent),
  });
  // The default is worked out at each call, so call() means the latest request.
  const call = (index = calls.length - 1) => {
    const found = calls[index];
    if (!found) throw new Error(`There was no call ${index}.`);
    return found;
  };
  const rows = () => queue.pending().map(({ body, status, error }) => [body, status, error]);
  // A screen counts as showing the queue from the start. Without one, a failed row would be given
  // back at once and no test could look at it.
  return { queue, calls, call, rows, returned, leave: queue.shown() };
}

const press = async (label: string) => {
  mockQuestion?.buttons?.find(({ text }) => text === label)?.onPress?.();
  await new Promise<void>((done) => setTimeout(done));
};

test('each message leaves when its own answer comes, and a failed one is sent again once', async () => {
  const { queue, calls, call, rows } = open();
  queue.send({ body: 'one', picked: [] }, GENERAL);
  queue.send({ body: 'two', picked: [] }, GENERAL);
  await call(1).accept();
  await call(0).refuse(new ApiError('Too fast.', 429));
  expect(rows()).toEqual([['one', 'failed', 'Too fast.']]);
  const [row] = queue.pending();
  // The first retry sets the row to "sending" before it returns, so the second finds nothing
  // failed. That makes three calls: two messages and one retry.
  if (row) queue.retry(row);
  if (row) queue.retry(row);
  expect(calls).toHaveLength(3);
  expect(rows()).toEqual([['one', 'sending', undefined]]);
  await call().accept();
  // This row is an old copy. Its id is no longer in the queue, so nothing is sent.
  if (row) queue.retry(row);
  expect(rows()).toEqual([]);
});

test('a message that is there was sent, though its answer gets lost', async () => {
  const { queue, call, rows } = open();
  const message = (id: string, body: string, createdAt: string) =>
    ({ id, body, parentId: null, createdAt }) as MessageRecord;
  // The last argument is the time of the newest message that was there before. A message has to be
  // later than that to count as one of these.
  for (const body of ['once', 'twice', 'twice', 'as before']) {
    queue.send({ body, picked: [] }, GENERAL, '2027-03-10T11:00');
  }
  // The first row has failed by now, and its message still clears it below.
  await call(0).refuse(new ApiError("Can't reach it.", 0));
  // "as before" has exactly the earlier time, so it is taken for an older message. "twice" fits
  // two rows, and since nothing tells which one it is, both stay.
  queue.arrived([
    message('1', 'as before', '2027-03-10T11:00'),
    message('2', 'once', '2027-03-10T11:01'),
    message('3', 'twice', '2027-03-10T11:01'),
  ]);
  expect(rows()).toEqual([
    ['twice', 'sending', undefined],
    ['twice', 'sending', undefined],
    ['as before', 'sending', undefined],
  ]);
});

test('only files of the phone have progress', async () => {
  const { queue, call } = open();
  queue.send({ body: '', picked: [SHARED, LOCAL] }, GENERAL);
  // The progress is 0 as soon as send returns, because the attempt runs up to its request without
  // a pause. The names keep the order in which the files were picked.
  expect(queue.pending()[0]).toMatchObject({ progress: 0, fileNames: ['b.pdf', 'a.png'] });
  call().options.onProgress?.(0.4);
  expect(queue.pending()[0]?.progress).toBe(0.4);
  expect(call()).toMatchObject({ files: ['a.png'], options: { fileIds: ['f2'] } });
  // The first row has to leave, or pending()[0] below would still be that one.
  await call().accept();

  queue.send({ body: '', picked: [SHARED] }, GENERAL);
  expect(queue.pending()[0]?.progress).toBeUndefined();
  expect(call().options).toEqual({ fileIds: ['f2'] });
});

test('a wider audience is asked for, once for each attempt', async () => {
  const { queue, call, rows } = open();
  queue.send({ body: 'plan', picked: [SHARED] }, GENERAL);
  await call().refuse(new ApiError('More people would see it.', 409));
  expect(mockQuestion).toMatchObject({ title: 'Share it here?', message: 'More people would see it.' });
  // The row stays "sending" while the question is open, so it can't be retried meanwhile.
  expect(rows()).toEqual([['plan', 'sending', undefined]]);
  await press('Cancel');
  expect(rows()).toEqual([['plan', 'failed', "Not sent: the file wasn't shared here."]]);

  const [row] = queue.pending();
  if (row) queue.retry(row);
  // A retry starts unconfirmed, so the server's refusal leads to the question again.
  expect(call().options).toEqual({ fileIds: ['f2'] });
  await call().refuse(new ApiError('More people would see it.', 409));
  await press('Share');
  expect(call().options).toEqual({ fileIds: ['f2'], confirmWider: true });
  // Cleared so that a second question would be noticed. Once confirmed, another 409 is a plain
  // failure with the server's words.
  mockQuestion = undefined;
  await call().refuse(new ApiError('Still no.', 409));
  expect(mockQuestion).toBeUndefined();
  expect(rows()).toEqual([['plan', 'failed', 'Still no.']]);
});

// The queue's own words for 403 and 404 depend on a shared file being in the message. Without one
// the error's words are shown, and a 409 asks nothing. What isn't an error at all gets the general
// sentence.
test.each([
  [
    'a private file',
    [SHARED],
    new ApiError('no', 403),
    "One of the files is private and isn't yours to share.",
  ],
  [
    'a lost file',
    [SHARED],
    new ApiError('no', 404),
    "One of the files is gone, or you can't see it any more.",
  ],
  ['no file: forbidden', [], new ApiError('Not here.', 403), 'Not here.'],
  ['no file: conflict', [], new ApiError('Archived.', 409), 'Archived.'],
  ['no error', [LOCAL], 'what?', "Couldn't send."],
])('%s', async (_, picked, error, expected) => {
  const { queue, call, rows } = open();
  queue.send({ body: 'x', picked: [...picked] }, GENERAL);
  await call().refuse(error);
  expect(rows()).toEqual([['x', 'failed', expected]]);
  // The row with the local file had a progress of 0, which failing takes away.
  expect(queue.pending()[0]?.progress).toBeUndefined();
  expect(mockQuestion).toBeUndefined();
});

test('what failed is given back once no screen shows it, whether it failed before or after', async () => {
  const { queue, call, returned, leave } = open();
  queue.send({ body: 'before', picked: [] }, GENERAL);
  queue.send({ body: 'after', picked: [] }, GENERAL);
  queue.send({ body: 'sent', picked: [] }, GENERAL);
  await call(0).refuse(new Error('No.'));
  expect(returned).toEqual([]);
  leave();
  // Leaving gives back on a timer, and waiting for this answer lets that timer run first.
  await call(2).accept();
  expect(returned.map(({ body }) => body)).toEqual(['before']);
  // With no screen left, a failure is given back right away. Giving back also removes the row, so
  // none are pending at the end.
  await call(1).refuse(new Error('No.'));
  expect(returned.map(({ body }) => body)).toEqual(['before', 'after']);
  expect(queue.pending()).toEqual([]);
});
