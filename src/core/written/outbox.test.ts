/*
 * Drives the outbox by hand: `open` gives it a screen whose `post` calls stay unanswered until a
 * test accepts or refuses them, so answers can come in any order. The tests then compare the rows
 * shown, the options of the calls, the texts given back and the messages the person is told of.
 * Fake timers hold back the outbox's waits, and `settle` lets finished work through. With the
 * default scope of null nothing is stored; only the last tests pass a scope, to let one outbox
 * read what another left.
 */
import type { MessageRecord } from '#/core/records/messages';
import { ApiError } from '#/core/server/request';
import type { SendOptions } from '#/core/workspace/context';
import type { AlertQuestion } from '#/platform/types';
import { createOutbox } from './outbox';
import type { PendingMessage } from './outgoing';

/**
 * Jest lifts `jest.mock` above the rest of the file, and lets its factory use outer variables only
 * if their names begin with `mock`.
 */
let mockQuestion: AlertQuestion | undefined;
jest.mock('#/platform/alert', () => ({
  askAlert: (question: AlertQuestion) => {
    mockQuestion = question;
  },
}));

const LOCAL = { kind: 'local', key: '1', file: { uri: 'file:a', name: 'a.png', type: 'image/png' } } as const;
const SHARED = { kind: 'shared', key: '2', id: 'f2', name: 'b.pdf', contentType: '', size: 1 } as const;

beforeEach(() => {
  mockQuestion = undefined;
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

/**
 * Runs promise callbacks and timers that are due now, such as the zero timeout after a screen
 * leaves. The waits of 10 and 30 seconds don't run out.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

/**
 * An outbox whose calls are answered by hand, in any order. `there` are the person's messages on the server.
 */
async function open(scope: string | null = null, there: MessageRecord[] = []) {
  const calls: {
    files: string[];
    options: SendOptions;
    accept: (id?: string) => Promise<void>;
    refuse: (error: unknown) => Promise<void>;
  }[] = [];
  const returned: string[] = [];
  const told: PendingMessage[] = [];
  const outbox = createOutbox(scope, (text) => returned.push(text));
  const leave = outbox.shown({
    parentId: null,
    post: (files, body, options) =>
      new Promise((resolve, reject) => {
        calls.push({
          files: files.map(({ name }) => name),
          options,
          // The body serves as the id unless a test gives another, so messages with different
          // texts get different ids.
          accept(id = body) {
            resolve({ id, body, createdAt: '2027' } as MessageRecord);
            return settle();
          },
          refuse(error) {
            reject(error);
            return settle();
          },
        });
      }),
    // With "" as the newest time, a message dated '2027' counts as newer than the attempt.
    newest: () => '',
    loadOwnSince: async () => there,
    tellReturned: (messages) => told.push(...messages),
  });
  const call = (index = calls.length - 1) => {
    const found = calls[index];
    if (!found) throw new Error(`There was no call ${index}.`);
    return found;
  };
  const send = (body: string, ...picked: (typeof LOCAL | typeof SHARED)[]) => {
    outbox.send({ body, picked });
    return settle();
  };
  const retry = () => {
    const row = outbox.pending()[0];
    // Two taps, before the first has drawn anything.
    if (row) outbox.retry(row);
    // The row is stale by now, but `retry` looks the message up by id, finds it already 'sending'
    // and stops.
    if (row) outbox.retry(row);
    return settle();
  };
  const rows = () => outbox.pending().map(({ body, status, error }) => [body, status, error]);
  return { outbox, calls, call, send, retry, rows, returned, told, leave };
}

const press = (label: string) => {
  mockQuestion?.buttons?.find(({ text }) => text === label)?.onPress?.();
  return settle();
};

test('each message leaves when its own answer comes, and a failed one is sent again once', async () => {
  const { calls, call, send, retry, rows } = await open();
  await send('one');
  await send('two');
  // The answers come in reverse order: accepting 'two' must leave 'one' in place.
  await call(1).accept();
  await call(0).refuse(new ApiError('Too fast.', 429));
  expect(rows()).toEqual([['one', 'failed', 'Too fast.']]);
  await retry();
  // Two sends and one retry make three calls; a second tap that got through would make four.
  expect(calls).toHaveLength(3);
  expect(rows()).toEqual([['one', 'sending', undefined]]);
  await call().accept();
  expect(rows()).toEqual([]);
});

test('only files of the phone have progress', async () => {
  const { outbox, call, send } = await open();
  await send('', SHARED, LOCAL);
  expect(outbox.pending()[0]).toMatchObject({ progress: 0, fileNames: ['b.pdf', 'a.png'] });
  call().options.onProgress?.(0.4);
  expect(outbox.pending()[0]?.progress).toBe(0.4);
  expect(call()).toMatchObject({ files: ['a.png'], options: { fileIds: ['f2'] } });
  await call().accept();

  await send('', SHARED);
  expect(outbox.pending()[0]?.progress).toBeUndefined();
  // `toEqual` would fail on an `onProgress` function here, so this also shows that shared files
  // alone don't ask for progress.
  expect(call().options).toEqual({ abort: {}, fileIds: ['f2'] });
});

test('a wider audience is asked for, once for each attempt', async () => {
  const { call, send, retry, rows } = await open();
  await send('plan', SHARED);
  await call().refuse(new ApiError('More people would see it.', 409));
  expect(mockQuestion).toMatchObject({ title: 'Share it here?', message: 'More people would see it.' });
  // The attempt is still waiting for the person's answer, so the row hasn't failed yet.
  expect(rows()).toEqual([['plan', 'sending', undefined]]);
  await press('Cancel');
  expect(rows()).toEqual([['plan', 'failed', "Not sent: the file wasn't shared here."]]);

  // A retry starts unconfirmed: `confirmWider` is absent again, and the next 409 asks anew.
  await retry();
  expect(call().options).toEqual({ abort: {}, fileIds: ['f2'] });
  await call().refuse(new ApiError('More people would see it.', 409));
  await press('Share');
  expect(call().options).toMatchObject({ fileIds: ['f2'], confirmWider: true });
  // Cleared so that a second question would show. An attempt that is already confirmed takes a 409
  // as a plain failure.
  mockQuestion = undefined;
  await call().refuse(new ApiError('Still no.', 409));
  expect(mockQuestion).toBeUndefined();
  expect(rows()).toEqual([['plan', 'failed', 'Still no.']]);
});

const PRIVATE = "One of the files is private and isn't yours to share.";
const GONE = "One of the files is gone, or you can't see it any more.";

// The wording for 403 and 404 replaces the server's only when shared files were sent, and a 409
// without them asks nothing. The last case has a file of the phone, so its progress starts at 0
// and must be gone after the failure.
test.each([
  ['a private file', [SHARED], new ApiError('no', 403), PRIVATE],
  ['a lost file', [SHARED], new ApiError('no', 404), GONE],
  ['no file: forbidden', [], new ApiError('Not here.', 403), 'Not here.'],
  ['no file: conflict', [], new ApiError('Archived.', 409), 'Archived.'],
  ['no error', [LOCAL], 'what?', "Couldn't send."],
])('%s', async (_, picked, error, expected) => {
  const { outbox, call, send, rows } = await open();
  await send('x', ...picked);
  await call().refuse(error);
  expect(rows()).toEqual([['x', 'failed', expected]]);
  expect(outbox.pending()[0]?.progress).toBeUndefined();
  expect(mockQuestion).toBeUndefined();
});

test('what failed is given back once no screen shows it, whether it failed before or after', async () => {
  const { call, send, rows, returned, told, leave } = await open();
  await send('before', LOCAL);
  await send('after');
  await send('sent');
  await call(0).refuse(new ApiError('No.', 400));
  // While a screen shows the place, the failed row stays there for a retry.
  expect(returned).toEqual([]);
  leave();
  // Leaving takes effect in a zero timeout, which has to run before 'before' is given back.
  await settle();
  await call(2).accept();
  expect(returned).toEqual(['before']);
  await call(1).refuse(new ApiError("Can't reach it.", 0));
  expect(returned).toEqual(['before', 'after']);
  // Only the text returns to the box, so the file's name has to be told.
  expect(told.map(({ fileNames }) => fileNames)).toEqual([['a.png'], []]);
  expect(rows()).toEqual([]);
});

/**
 * Matches the unsent photo by its empty body and its file name.
 */
const PHOTO = { id: 'm1', body: '', createdAt: '2027', attachments: [{ name: 'a.png' }] } as MessageRecord;

test.each([
  ['is told of once when the app is back', [], [['a.png']]],
  ['is not told of when it had arrived', [PHOTO], []],
])('a photo that was on its way as the app ended %s', async (name, there, expected) => {
  // The test's name is the scope, so the two cases don't read each other's texts. The call is
  // never answered, as when the app ends midway.
  const before = await open(name);
  await before.send('', LOCAL);
  expect(before.calls).toHaveLength(1);
  const first = await open(name, there);
  await settle();
  // The first reopening has settled the stored entry either way, so this one must find nothing to
  // tell.
  const second = await open(name, there);
  await settle();
  expect([...first.told, ...second.told].map(({ fileNames }) => fileNames)).toEqual(expected);
});
