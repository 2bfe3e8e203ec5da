/*
 * Renders a message's files within a small fake workspace and checks what a person can see and
 * press: squares of pictures, cards, text previews, and clips with their transcripts. Each test
 * mounts the component through `show`, which also lets pending promises settle and returns the
 * `onOpen` mock. The other mocks are shared, so their calls are cleared before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { Attachment, Clip } from '#/core/records/messages';
import { loadText } from '#/core/server/fileText';
import { ApiError } from '#/core/server/request';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { Attachments, type AttachmentsProps } from './attachments';

const transcribeClip = jest.fn();
/**
 * Holds just what these tests need, hence the double cast. Anything else read from it is
 * undefined.
 */
const workspace = { api: { transcribeClip }, state: { ready: true } } as unknown as WorkspaceContext;
const loadPreview = jest.fn(async (_id: string) => ({ text: 'first line', truncated: false }));
/**
 * This is already the mock, although `jest.mock` stands below: Jest hoists that call above the
 * imports.
 */
const fetchPage = jest.mocked(loadText);
jest.mock('#/core/server/fileText', () => ({ loadText: jest.fn(async () => '<p>A page</p>') }));

/**
 * The given props are spread last, so they replace the defaults.
 */
async function show(props: Partial<AttachmentsProps>) {
  const onOpen = jest.fn();
  render(
    <WorkspaceSourceContext value={{ current: () => workspace, subscribe: () => () => {} }}>
      <Attachments items={[]} onOpen={onOpen} {...props} />
    </WorkspaceSourceContext>,
  );
  // Lets promises that began on mounting, such as a preview's, settle inside `act`, so that their
  // result is rendered before the test looks.
  await act(async () => {});
  return onOpen;
}

/**
 * The name serves as the id too, so names within one message must differ. The size of 2048 is the
 * "2 KB" that the label patterns below look for.
 */
const file = (name: string, contentType: string, fields: Partial<Attachment> = {}): Attachment => ({
  id: name,
  name,
  url: `https://harbor.example/${name}`,
  size: 2048,
  contentType,
  ...fields,
});
const pictures = (count: number) =>
  Array.from({ length: count }, (_, at) => file(`${at + 1}.png`, 'image/png'));
const voice = (clip: Partial<Clip>) =>
  file('v', 'audio/mp4', { clip: { kind: 'audio_clip', durationMs: 6000, ...clip } });

// Clearing forgets the calls but keeps the implementations, so the default answers of
// `loadPreview` and `loadText` remain.
beforeEach(() => jest.clearAllMocks());

// With 5 pictures, 4 are drawn and the last says "+1". Up to 4 there is no such text, hence
// undefined.
test.each([
  [1, 1, undefined],
  [4, 4, undefined],
  [5, 4, '+1'],
  [9, 4, '+5'],
])('of %d pictures %d are drawn', async (count, drawn, more) => {
  await show({ items: pictures(count) });
  expect(screen.getAllByRole('button', { name: /^Open / })).toHaveLength(drawn);
  // JSX turns `+{more}` into two children, "+" and the number, so they are joined before the
  // comparison.
  expect(screen.queryByText(/^\+/)?.props.children.join('')).toBe(more);
});

test('the last square opens its own picture among all files of the message', async () => {
  const items = [file('plan.pdf', 'application/pdf'), ...pictures(6)];
  const onOpen = await show({ items });
  fireEvent.press(screen.getByRole('button', { name: 'Open 4.png' }));
  // The PDF takes index 0, so "4.png" is at index 4. The second argument is the whole list, PDF
  // included.
  expect(onOpen).toHaveBeenCalledWith(items[4], items);
});

const card = /^x\.\w+, 2 KB$/;
/**
 * A preview's label has the kind between name and size, which a plain card's lacks, so neither
 * pattern matches the other's label.
 */
const preview = /^x\.\w+, \w+, 2/;

test.each<[string, Attachment, RegExp]>([
  ['a scan', file('x.tif', 'image/tiff'), card],
  ['a text', file('x.md', 'text/markdown'), preview],
  ['a text of a kind that is only rendered', file('x.mdx', 'text/markdown'), card],
])('%s has its card', async (_, item, name) => {
  await show({ items: [item], loadPreview });
  expect(screen.getByRole('button', { name })).toBeTruthy();
});

// 2 * 1024 * 1024 is 2097152: a file of exactly that size is still shown as a page, and one byte
// more is not.
test.each([
  [2097152, 'as a page'],
  [2097153, 'by its source'],
])('an HTML file of %d bytes is shown %s', async (size, how) => {
  await show({ items: [file('x.html', 'text/html', { size })], loadPreview });
  const page = how === 'as a page';
  expect(fetchPage).toHaveBeenCalledTimes(page ? 1 : 0);
  expect(loadPreview).toHaveBeenCalledTimes(page ? 0 : 1);
  expect(screen.queryByText('Tap to open the page') !== null).toBe(page);
});

// Covers three ways of having nothing to show: an empty text, a rejected preview and an HTML page
// that fails to load.
test('a preview without text or without an answer leaves the plain card', async () => {
  loadPreview.mockResolvedValueOnce({ text: '', truncated: false });
  loadPreview.mockRejectedValueOnce(new Error('gone'));
  fetchPage.mockRejectedValueOnce(new ApiError("Couldn't load it.", 404));
  const items = [file('x.txt', 'text/plain'), file('x.log', 'text/plain'), file('x.html', 'text/html')];
  await show({ items, loadPreview });
  expect(screen.getAllByRole('button', { name: card })).toHaveLength(3);
});

// The result outlives the unmount, so this file name must not be used by another test, or the
// count of calls would be off.
test('a row that comes again has its first lines without asking for them', async () => {
  const items = [file('again.txt', 'text/plain')];
  for (const _ of [1, 2]) {
    await show({ items, loadPreview });
    expect(screen.getByText('first line')).toBeTruthy();
    screen.unmount();
  }
  expect(loadPreview).toHaveBeenCalledTimes(1);
});

test('each removed file leaves its place', async () => {
  await show({ removed: 3 });
  expect(screen.getAllByText('File removed')).toHaveLength(3);
});

// A transcript wins over its status: the first clip is still "pending" but shows its words.
test.each([
  [{ transcript: 'Cast off!', transcriptStatus: 'pending' }, 'Cast off!'],
  [{ transcriptStatus: 'pending' }, 'Transcribing…'],
  [{ transcriptStatus: 'failed' }, "Couldn't be transcribed. Try again"],
  [{}, 'Transcribe'],
])('a clip with %j says "%s"', async (clip, words) => {
  await show({ items: [voice(clip)] });
  expect(screen.getByText(words)).toBeTruthy();
});

// A 409 gets a sentence of the app's own in place of "No.", while the 500 shows the error's
// message.
test.each([
  [new ApiError('No.', 409), /^This workspace has no speech-to-text yet\./],
  [new ApiError('The server sleeps.', 500), 'The server sleeps.'],
])('a refused transcript says why, and can be asked for again', async (failure, words) => {
  transcribeClip.mockRejectedValueOnce(failure);
  await show({ items: [voice({})] });
  fireEvent.press(screen.getByRole('button', { name: 'Transcribe' }));
  // Nothing is awaited between the press and this line, so the refusal hasn't arrived yet and the
  // busy state can be seen.
  expect(screen.getByRole('button', { name: 'Transcribing' })).toBeDisabled();
  expect(await screen.findByText(words)).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Transcribe' })).toBeEnabled();
});
