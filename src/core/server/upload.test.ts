/*
 * Drives uploads through a fake `XMLHttpRequest` whose progress and answer come from the test.
 * Each test starts an upload, waits for `started` so that the parts are gathered and sent, and
 * then acts on `FakeExchange.last`. That field is shared and replaced by each new exchange, so an
 * upload has to be finished with before the next one starts.
 */
import { createApi } from './api';
import { onSignedOut } from './request';
import { upload } from './upload';

jest.mock('#/platform/files', () => ({
  appendFile: async (form: FormData, field: string, file: { name: string }) => form.append(field, file.name),
}));

/** One exchange at a time, answered by the test. */
class FakeExchange {
  static last: FakeExchange;
  upload: { onprogress?: (event: object) => void } = {};
  headers: Record<string, string> = {};
  opened: string[] = [];
  /**
   * Null until the form is sent, which is how a test tells whether any bytes went out.
   */
  sent: [string, string][] | null = null;
  status = 0;
  responseText = '';
  onload?: () => void;
  onerror?: () => void;
  onabort?: () => void;

  constructor() {
    FakeExchange.last = this;
  }
  open(...opened: string[]) {
    this.opened = opened;
  }
  setRequestHeader(name: string, value: string) {
    this.headers[name] = value;
  }
  send(form: Iterable<[string, string]>) {
    this.sent = [...form];
  }
  aborted = false;
  abort() {
    this.aborted = true;
    // An exchange that was never sent reports no abort, so `upload` has to reject by itself when
    // it is cancelled early.
    if (this.sent) this.onabort?.();
  }
  answer(status: number, responseText: string) {
    // Set before `onload` runs, because the handler reads both from the exchange.
    Object.assign(this, { status, responseText });
    this.onload?.();
  }
}

const api = createApi('https://a.example', 't', 'w');
const photo = { uri: 'file:///p.jpg', name: 'p.jpg', type: 'image/jpeg', size: 9 };
/**
 * A timer runs only after the waiting promises have gone on, and by then the form is built and
 * sent.
 */
const started = () => new Promise<void>((resolve) => setTimeout(resolve, 0));

beforeEach(() => {
  globalThis.XMLHttpRequest = FakeExchange as unknown as typeof XMLHttpRequest;
});

test('a message with files sends its parts in order and reports its progress', async () => {
  const onProgress = jest.fn();
  const sending = api.uploadFiles('r/1', [photo, { ...photo, name: 'q.jpg' }], {
    body: ' two photos ',
    parentId: 'm1',
    fileIds: ['f1', 'f2'],
    confirmWider: true,
    onProgress,
  });
  await started();
  const exchange = FakeExchange.last;
  expect(exchange.opened).toEqual(['POST', 'https://a.example/api/rooms/r/1/files']);
  // No content type among them: the platform sets it for a form, with the boundary between its
  // parts.
  expect(exchange.headers).toEqual({ Authorization: 'Bearer t', 'X-Workspace-Id': 'w' });
  // The fields come before the files, and the text keeps its outer blanks; only a text of nothing
  // but blanks is left out.
  expect(exchange.sent).toEqual([
    ['body', ' two photos '],
    ['parentId', 'm1'],
    ['fileIds', 'f1,f2'],
    ['confirmWider', '1'],
    ['file', 'p.jpg'],
    ['file', 'q.jpg'],
  ]);

  // Without a known total there is no fraction to report. The next event gives 5 / 20 = 0.25, and
  // the 1 comes only with the accepted answer.
  exchange.upload.onprogress?.({ lengthComputable: false, loaded: 5, total: 0 });
  exchange.upload.onprogress?.({ lengthComputable: true, loaded: 5, total: 20 });
  const message = { id: 'm2', roomId: 'r/1', parentId: 'm1', body: '', createdAt: '2026-03-01T10:00:00Z' };
  exchange.answer(201, JSON.stringify(message));
  expect(await sending).toEqual(message);
  expect(onProgress.mock.calls).toEqual([[0.25], [1]]);
});

test('a clip goes its own way, with its poster last and no blank text', async () => {
  const meta = { kind: 'video_clip' as const, durationMs: 900, waveform: [], transcript: null };
  const clip = { meta, poster: { uri: 'file:///x' } };
  const sending = api.uploadFiles('r1', [photo], { body: '  ', clip });
  await started();
  expect(FakeExchange.last.opened[1]).toBe('https://a.example/api/rooms/r1/clips');
  expect(FakeExchange.last.sent).toEqual([
    ['clip', JSON.stringify(meta)],
    ['file', 'p.jpg'],
    ['poster', 'poster.jpg'],
  ]);
  // Settles the upload, which also clears its timer for standing still.
  FakeExchange.last.answer(500, '');
  await expect(sending).rejects.toBeTruthy();
});

// The sentence about size is only for a 413 without words of its own; an error from the server
// goes first.
test.each([
  [413, '<html>', "That's bigger than this server accepts."],
  [413, '{"error":"At most 5 MB."}', 'At most 5 MB.'],
  [500, '', 'The server answered 500.'],
])('a refusal %i %s', async (status, text, message) => {
  const onProgress = jest.fn();
  const sending = api.uploadFiles('r1', [photo], { onProgress });
  await started();
  // All bytes are out, but 20 of 20 is not reported, since a refusal can still follow.
  FakeExchange.last.upload.onprogress?.({ lengthComputable: true, loaded: 20, total: 20 });
  FakeExchange.last.answer(status, text);
  await expect(sending).rejects.toMatchObject({ status, message });
  expect(onProgress).not.toHaveBeenCalled();
});

test('a web page is no sent message, and a refused token signs out', async () => {
  const sending = api.uploadFiles('r1', [photo]);
  await started();
  // `upload` itself resolves with the `UNREADABLE` object here; the call built on it is what turns
  // this into a failure.
  FakeExchange.last.answer(200, '<html>');
  await expect(sending).rejects.toMatchObject({ status: 0 });

  const signedOut = jest.fn();
  const stop = onSignedOut(signedOut);
  const saving = api.uploadPhoto(photo);
  await started();
  FakeExchange.last.answer(401, '');
  await expect(saving).rejects.toMatchObject({ status: 401 });
  expect(signedOut).toHaveBeenCalledTimes(1);

  // The token still goes out in the header, but it is withheld from `readAnswer`, so the count of
  // listeners called stays at one.
  const beside = upload('https://a.example', 't', 'w', 'POST', '/', [], { signsOut: false });
  await started();
  FakeExchange.last.answer(401, '');
  await expect(beside).rejects.toMatchObject({ status: 401 });
  expect(signedOut).toHaveBeenCalledTimes(1);
  stop();
});

// Before: the parts are still being gathered, and `send` returns without opening the exchange.
// While: the exchange is aborted and cancels a second time, which changes nothing for a promise
// already rejected.
test.each(['before', 'while'])('cancelled %s the bytes go out', async (moment) => {
  const abort: { cancel?: () => void } = {};
  const sending = api.uploadFiles('r1', [photo], { abort });
  if (moment === 'while') await started();
  abort.cancel?.();
  await expect(sending).rejects.toMatchObject({ status: 0, message: 'Upload cancelled.' });
  // Gives the gathering time to end, so that a form sent in spite of the cancelling would show.
  await started();
  expect(Boolean(FakeExchange.last.sent)).toBe(moment === 'while');
});

test('an upload takes as long as it takes, and ends when it stands still', async () => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  const sending = api.uploadFiles('r1', [photo]);
  // Attached now, so that the rejection is handled when the clock brings it about.
  const failed = expect(sending).rejects.toMatchObject({
    status: 0,
    message: expect.stringMatching(/^Can't reach a/),
  });
  await jest.advanceTimersByTimeAsync(0);
  // Nine rounds of 100,000 make 900,000, far over the limit of 120,000, but each progress starts
  // the wait anew.
  for (let loaded = 1; loaded < 10; loaded++) {
    FakeExchange.last.upload.onprogress?.({ lengthComputable: true, loaded, total: 20 });
    await jest.advanceTimersByTimeAsync(100_000);
  }
  expect(FakeExchange.last.aborted).toBe(false);
  // With the 100,000 since the last progress this makes exactly 120,000. The upload rejects before
  // it aborts, so the error is "Can't reach" and not "Upload cancelled."
  await jest.advanceTimersByTimeAsync(20_000);
  await failed;
  expect(FakeExchange.last.aborted).toBe(true);
  jest.useRealTimers();
});
