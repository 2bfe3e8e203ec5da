/*
 * Tests the blocks of a message as a person meets them: they are drawn in a made-up workspace,
 * pressed and typed in, and judged by the screen, the toasts and what reaches the mocked `api`.
 * `open` draws a list of blocks and returns a function that draws them again with another number
 * of rows or with other blocks, which stands for a row that goes or a message that is changed.
 * Answers are queued before the press that needs them, or held back in a promise where the order
 * of events matters.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { View } from 'react-native';
import type { Block, BlockElement, BlockState } from '#/core/records/blocks';
import { blockAnswers } from '#/core/workspace/buses';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { message, person, room, workspace } from '#/core/workspace/fixtures';
import { MessageActionsHost } from '../messageActionsHost';
import { Blocks } from './blocks';
import { useHoldingPlace } from './held';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory name only outer variables that
 * begin with "mock". The object is read when `useToast` is called, by which time it exists.
 */
const mockToast = { show: jest.fn(), fail: jest.fn() };
jest.mock('#/ui/toast', () => ({ ...jest.requireActual('#/ui/toast'), useToast: () => mockToast }));
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const api = { blockAction: jest.fn(), blockSubmit: jest.fn(), blockChange: jest.fn() };
const shown = message('m', 0, { bot: { id: 'r', name: 'Tides' } });
const conversations = new Map([['general', room('general')]]);
/**
 * One object serves all tests, and what a test changes in it or in `conversations` stays for those
 * that follow.
 */
const read = {
  api,
  me: person('ana', { role: 'member' }),
  account: { server: '', token: '' },
  state: {
    workspace,
    conversations,
    activeConversationId: 'general',
  },
  findMessage: () => shown,
} as unknown as WorkspaceContext;
/**
 * It tells nobody of changes: a test that alters the workspace has to cause the next drawing
 * itself.
 */
const source = { current: () => read, subscribe: () => () => {} };

/** Two rows of the same message, as its room and its thread draw it. */
function Screen({
  blocks,
  state,
  rows,
}: {
  blocks: Block[];
  state?: Record<string, BlockState>;
  rows: number;
}) {
  // `Screen` stays mounted with 0 rows and goes on holding the place, so what was typed outlives
  // the rows but not `Screen`.
  useHoldingPlace('general');
  return ['room', 'thread']
    .slice(0, rows)
    .map((row) => <Blocks key={row} message={{ ...shown, blocks, blockState: state }} />);
}

function open(blocks: unknown[], state?: Record<string, BlockState>) {
  // The host stands beside the rows, not inside them, so `draw(0)` takes the message away and
  // leaves the host.
  const draw = (rows: number, now = blocks) => (
    <WorkspaceSourceContext value={source}>
      <View>
        <Screen blocks={now as Block[]} state={state} rows={rows} />
        <MessageActionsHost />
      </View>
    </WorkspaceSourceContext>
  );
  const { rerender } = render(draw(1));
  return (rows: number, now?: unknown[]) => rerender(draw(rows, now));
}

const named = (name: string) => screen.getByRole('button', { name });
/** Without waiting for what it starts. */
const press = (name: string, times = 1) =>
  act(async () => {
    // The button is looked up once and all presses fall within one `act`, so that a second press
    // comes before the first is drawn.
    const button = named(name);
    for (let time = 0; time < times; time += 1) fireEvent.press(button);
  });
const button = (fields: object = {}) => ({ type: 'button', action_id: 'go', text: 'Go', ...fields });
const actions = (...elements: object[]) => ({ type: 'actions', elements });
const form = (...fields: (object | null)[]) => ({ type: 'form', fields, submit: { text: 'Send' } });

// Clearing forgets the calls but keeps the set answers, so the defaults are set anew: one test
// below gives `blockAction` another standing answer. An answer queued with "Once" and not used up
// would also reach the next test.
beforeEach(() => {
  jest.clearAllMocks();
  api.blockAction.mockResolvedValue({});
  api.blockSubmit.mockResolvedValue({});
});

test('what was typed outlives its row, and not the conversation', () => {
  const fields = [form({ type: 'input', action_id: 'why', label: 'Why' })];
  const draw = open(fields);
  fireEvent.changeText(screen.getByLabelText('Why'), 'The boat');
  draw(0);
  draw(1);
  expect(screen.getByLabelText('Why').props.value).toBe('The boat');
  screen.unmount();
  open(fields);
  expect(screen.getByLabelText('Why').props.value).toBe('');
});

test('a form sends what was filled in, and begins anew once that was taken', async () => {
  const field = (type: string, id: string, initial?: unknown) => ({
    type,
    action_id: id,
    label: id,
    initial,
  });
  open([
    form(
      field('input', 'why'),
      field('datepicker', 'day'),
      field('toggle', 'loud', true),
      { ...field('checkboxes', 'with'), options: [{ text: 'Soup', value: 'soup' }] },
      { ...field('radio', 'how', 'fast'), options: [] },
    ),
  ]);
  // Only `loud` and `how` have a value so far, from their `initial`.
  expect(screen.getByRole('button', { name: 'Send' })).toBeDisabled();
  fireEvent.changeText(screen.getByLabelText('why'), 'Because');
  // On a phone the press comes before its editing ends.
  fireEvent.changeText(screen.getByLabelText('Date, YYYY-MM-DD'), '2027-03-12 ');
  fireEvent.press(screen.getByText('Soup'));

  api.blockSubmit.mockResolvedValueOnce({ errors: { why: 'Why though?' } });
  await press('Send');
  // The day goes out without the space typed behind it, though its field hasn't lost the focus
  // yet. `loud` and `how` were not touched: initial values are sent like filled in ones.
  const values = { why: 'Because', day: '2027-03-12', loud: true, with: ['soup'], how: 'fast' };
  expect(api.blockSubmit).toHaveBeenLastCalledWith('m', { blockId: 'b0', values });
  expect(screen.getByText('Why though?')).toBeVisible();
  expect(screen.getByLabelText('why').props.value).toBe('Because');

  let answer = (_: object) => {};
  api.blockSubmit.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await press('Send', 2);
  fireEvent.changeText(screen.getByLabelText('why'), 'Because of the');
  await act(async () => answer({}));
  // One call for the refused try and one for the double press.
  expect(api.blockSubmit).toHaveBeenCalledTimes(2);
  expect(screen.queryByText('Why though?')).toBeNull();
  // This was typed while the form was on its way, so emptying the form must not take it along.
  expect(screen.getByLabelText('why').props.value).toBe('Because of the');
  // Only now does its editing end.
  fireEvent(screen.getByLabelText('Date, YYYY-MM-DD'), 'blur', {});
  // The late end of editing must not write the date back into the emptied form.
  expect(screen.getByLabelText('Date, YYYY-MM-DD').props.value).toBe('');
});

test('an action tells how everything stood before it', async () => {
  const options = ['a', 'b'].map((value) => ({ text: value, value }));
  open([
    actions(
      { type: 'input', action_id: 'note', label: 'Note' },
      { type: 'radio', action_id: 'pick', options },
    ),
  ]);
  fireEvent.changeText(screen.getByLabelText('Note'), 'Hi');
  let answer = (_: object) => {};
  api.blockAction.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await act(async () => fireEvent.press(screen.getByText('a')));
  await act(async () => fireEvent.press(screen.getByText('b')));
  // The second choice must not arrive before the first.
  expect(api.blockAction).toHaveBeenCalledTimes(1);
  await act(async () => answer({}));
  const [first, second] = api.blockAction.mock.calls.map(([, body]) => body);
  expect(first).toMatchObject({
    blockId: 'b0',
    actionId: 'pick',
    value: 'a',
    state: { note: { value: 'Hi' } },
  });
  // Nothing had been taken when "a" was sent, so `act` leaves `pick` out of the state instead of
  // telling the new choice. The second call waits for the first, finds "a" taken and tells that.
  expect(first.state.pick).toBeUndefined();
  expect(second).toMatchObject({ value: 'b', state: { note: { value: 'Hi' }, pick: { value: 'a' } } });
  expect(first.clickId).not.toBe(second.clickId);

  // What is refused goes back to what was taken before, unless something else was chosen since.
  const picked = () =>
    screen.getAllByRole('radio', { checked: true }).map((one) => within(one).getByText(/./));
  // Answers are used up in the order of sending: "a" fails, and only then does "b" go out and wait
  // for `answer`.
  api.blockAction.mockRejectedValueOnce(new Error('No connection'));
  api.blockAction.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await act(async () => {
    fireEvent.press(screen.getByText('a'));
    fireEvent.press(screen.getByText('b'));
  });
  expect(picked()).toEqual([screen.getByText('b')]);
  await act(async () => answer({}));
  // An answer with an `error` refuses a choice just as a failed call does. The server took "b"
  // last, so the choice falls back to that.
  api.blockAction.mockResolvedValueOnce({ error: 'Too late' });
  await act(async () => fireEvent.press(screen.getByText('a')));
  expect(picked()).toEqual([screen.getByText('b')]);
});

// Each row gives a name, whether ana, a plain member, can press the button, the button's fields
// and what is stored for its block. Being among `people` is enough even if owners are asked for
// too, and a `who` that names nobody shuts nobody out. `spent` lists actions that are over, while
// `used` tells who pressed what and counts only together with `once`.
test.each<[string, boolean, Partial<BlockElement>, BlockState?]>([
  ['for nobody in particular', true, { who: { people: [], owners: false } }],
  ['for others', false, { who: { people: ['ben'] } }],
  ['for owners', false, { who: { owners: true } }],
  ['for owners and her', true, { who: { people: ['ana'], owners: true } }],
  ['spent', false, {}, { spent: ['go'] }],
  ['once, used by others', true, { once: true }, { used: { go: ['ben'] } }],
  ['once, used by her', false, { once: true }, { used: { go: ['ana'] } }],
  ['used by her, not just once', true, {}, { used: { go: ['ana'] } }],
  ['disabled', false, { disabled: true }],
])('a button %s can be pressed: %s', (_, can, fields, state = {}) => {
  // The stored state is found by the block's id, so the block needs one of its own here; without
  // it the first block goes by "b0", as the calls above show.
  open([{ ...actions(button(fields)), block_id: 'own' }], { own: state });
  expect(named('Go').props.accessibilityState.disabled).toBe(!can);
});

// An empty `confirm` is enough to be asked, even for a command that is only copied. Copying by
// itself isn't asked about, whatever the style.
test.each([
  ['asks before what is dangerous', { style: 'danger' }, true],
  ['asks when told to', { confirm: {}, command: { name: 'wish' } }, true],
  ['copies without asking', { style: 'danger', copy: 'x' }, false],
])('a button %s', async (_, fields, asks) => {
  open([actions(button(fields))]);
  await press('Go');
  expect(screen.queryAllByText('Are you sure?')).toHaveLength(asks ? 1 : 0);
  // This holds in all three cases, for different reasons: the dangerous button still waits for its
  // question, and the other two are matters for the phone, which `act` doesn't send.
  expect(api.blockAction).not.toHaveBeenCalled();
});

test('an open question goes with its button, and never turns into that of the next one', async () => {
  const ask = (id: string, text: string) => [actions(button({ action_id: id, text, style: 'danger' }))];
  const draw = open(ask('merge', 'Merge'));
  await press('Merge');
  // The same `action_id` with a new text is the same button, so its question stays open and takes
  // on the new words.
  draw(1, ask('merge', 'Merge now'));
  expect(screen.getByText('Merge now?')).toBeVisible();
  // Another `action_id` in the same position is another button. If the question stayed, a yes
  // meant for merging would delete the branch.
  draw(1, ask('delete', 'Delete the branch'));
  expect(screen.queryByText('Are you sure?')).toBeNull();
});

test('an approval that asks for something else takes no tap that was meant for what it asked before', async () => {
  jest.useFakeTimers();
  const ask = (text: string) => [{ type: 'approval', title: 'Deploy', text }];
  // Moves the faked clock on by half a second, which is long enough for the approval to take taps
  // again.
  const rest = () => act(async () => jest.advanceTimersByTime(500));
  const draw = open(ask('To staging'));
  await rest();
  draw(1, ask('To everybody'));
  // No time has passed since the text changed, so this tap still belongs to "To staging".
  await press('Approve');
  expect(api.blockChange).not.toHaveBeenCalled();
  await rest();
  await press('Approve');
  expect(api.blockChange).toHaveBeenCalled();
  jest.useRealTimers();
});

test('a late answer shows once where the message is drawn twice, and not in another one', async () => {
  const draw = open([actions(button())]);
  draw(2);
  // The answer comes over the bus, not as the result of a call, so it has to find its message by
  // the id.
  const answer = (messageId: string, text: string) =>
    act(async () =>
      blockAnswers.emit({ type: 'block.answer', messageId, result: { toast: text, private: { text } } }),
    );
  await answer('other', 'For another');
  await answer('m', 'High water');
  expect(mockToast.show.mock.calls.map(([text]) => text)).toEqual(['High water']);
  // Both rows read the same held answers: the text stands in each, and dismissing it in one
  // removes it from both. The toast belongs to no row and must come once.
  expect(screen.getAllByText('High water')).toHaveLength(2);
  fireEvent.press(screen.getAllByLabelText('Dismiss')[0] as never);
  expect(screen.queryByText('High water')).toBeNull();
});

test('a form that an answer opens stays open, filled in, when its row goes or it is refused', async () => {
  // The title serves as `callback_id` too, so the two forms below count as different ones.
  const modal = (title: string, ...blocks: unknown[]) => ({ title, callback_id: title, blocks });
  const field = { type: 'input', action_id: 'why', label: 'Why' };
  const draw = open([actions(button())]);
  // The malformed blocks beside the form must not keep it from opening.
  api.blockAction.mockResolvedValueOnce({
    open: modal('Ask', form(field), null, { type: 'form', fields: 5 }),
  });
  await press('Go');
  fireEvent.changeText(screen.getByLabelText('Why'), 'The boat');
  draw(0);
  api.blockSubmit.mockResolvedValueOnce({ error: 'Too late' });
  await press('Submit');
  expect(mockToast.fail).toHaveBeenCalledWith('Too late');
  expect(screen.getByLabelText('Why').props.value).toBe('The boat');

  api.blockSubmit.mockResolvedValueOnce({ open: modal('Once more', form(field)) });
  await press('Submit');
  // An opened form is sent under its `callbackId`, where one within the message goes by its
  // `blockId`.
  expect(api.blockSubmit).toHaveBeenLastCalledWith('m', { callbackId: 'Ask', values: { why: 'The boat' } });
  expect(screen.queryByText('Ask')).toBeNull();
  expect(screen.getByText('Once more')).toBeVisible();
  // The second form has a field with the same `action_id`, but must not inherit what was typed in
  // the first.
  expect(screen.getByLabelText('Why').props.value).toBe('');
});

test('a form that was closed on its way says what was wrong, and is there again as it was filled in', async () => {
  const field = { type: 'input', action_id: 'why', label: 'Why' };
  const ask = { open: { title: 'Ask', callback_id: 'why', blocks: [form(field)] } };
  // A standing answer, because "Go" is pressed twice and has to open the same form both times.
  api.blockAction.mockResolvedValue(ask);
  open([actions(button())]);
  await press('Go');
  fireEvent.changeText(screen.getByLabelText('Why'), 'The boat');
  let answer = (_: object) => {};
  api.blockSubmit.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await press('Submit');
  await act(async () => fireEvent.press(screen.getAllByLabelText('Close')[0] as never));
  await act(async () => answer({ errors: { why: 'Which boat?' } }));
  // The field that the error belongs to is no longer on the screen, so a toast has to say it, and
  // just once.
  expect(mockToast.fail.mock.calls).toEqual([['Which boat?']]);

  await press('Go');
  expect(screen.getByLabelText('Why').props.value).toBe('The boat');
});

test('a form sends nothing that its relay has taken out since it was picked', async () => {
  const menu = (...options: string[]) =>
    form({ type: 'radio', action_id: 'dish', options: options.map((value) => ({ text: value, value })) });
  open([menu('Soup', 'Fish')]);
  await act(async () => fireEvent.press(screen.getByRole('radio', { name: 'Soup' })));
  // This draws a second tree, which `screen` reads from now on. The first isn't unmounted, so the
  // place is still held.
  open([menu('Fish')]);
  await press('Send');
  // The field is sent as null: neither is "Soup" passed on nor the field left out.
  expect(api.blockSubmit).toHaveBeenLastCalledWith('m', { blockId: 'b0', values: { dish: null } });
});

test('a form that was left sends nobody who has gone since, and answers no other question', async () => {
  // The form has the same `callback_id` and the same action ids each time; only the label of its
  // text field differs.
  const ask = (label: string) => {
    const who = { type: 'menu', kind: 'people', action_id: 'who', placeholder: 'Pick somebody' };
    const blocks = [form(who, { type: 'input', action_id: 'why', label })];
    api.blockAction.mockResolvedValueOnce({ open: { title: 'Ask', callback_id: 'why', blocks } });
    return press('Go');
  };
  const close = () => act(async () => fireEvent.press(screen.getAllByLabelText('Close')[0] as never));
  Object.assign(read, { people: [person('ben')] });
  open([actions(button())]);
  await ask('Why?');
  expect(screen.queryByText('As you left it.')).toBeNull();
  fireEvent.changeText(screen.getByLabelText('Why?'), 'The boat');
  await press('Pick somebody');
  await act(async () => fireEvent.press(screen.getByRole('radio', { name: 'ben' })));
  // Once the list to pick from has gone.
  await screen.findByRole('button', { name: 'ben' });
  await close();

  // ben is still in the workspace but no longer in this room, which now has ana alone.
  conversations.set('general', room('general', { memberIds: ['ana'] }));
  await ask('Why not?');
  // Matching ids aren't enough to bring a text back: "The boat" answered "Why?" and would be wrong
  // under "Why not?".
  expect(screen.getByLabelText('Why not?').props.value).toBe('');
  await close();
  await ask('Why?');
  expect(screen.getByText('As you left it.')).toBeVisible();
  // The picker shows its placeholder again instead of ben, so the person sees what will be sent:
  // null.
  expect(named('Pick somebody')).toBeVisible();
  await press('Submit');
  const values = { who: null, why: 'The boat' };
  expect(api.blockSubmit).toHaveBeenLastCalledWith('m', { callbackId: 'why', values });
});

test('what is malformed draws nothing, and the rest stays', () => {
  // React reports errors to the console even when a boundary such as `Shielded` catches them.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  // Puts the button "Deep" into as many columns as `levels` says. `BlockView` draws up to six
  // blocks inside each other: `nested(1)` is two deep and appears, `nested(300)` is 301 deep and
  // is left out whole, so "Deep" is expected once.
  const nested = (levels: number): object =>
    levels === 0
      ? actions(button({ text: 'Deep' }))
      : { type: 'columns', columns: [{ blocks: [nested(levels - 1)] }] };
  open([
    null,
    { type: 'later' },
    { type: 'actions' },
    form(null, { type: 'checkboxes', action_id: 'x' }, { type: 'later', action_id: 'y' }),
    actions({ type: 'radio', action_id: 'x', options: 3 }, button({ text: { no: 'text' } }), button()),
    nested(300),
    nested(1),
    actions(button({ text: 'Last' })),
  ]);
  const names = screen.getAllByRole('button').map((one) => within(one).getByText(/./).props.children);
  // The form keeps its "Send" though none of its fields is well formed, and the button whose text
  // is an object goes without taking "Go" along.
  expect(names).toEqual(['Send', 'Go', 'Deep', 'Last']);
});

test("what a screen reader is to say is a text or nothing: anything else ends the phone's app", () => {
  const wrong = [7, { en: 'Tides' }];
  open(
    wrong.flatMap((words) => [
      { type: 'image', url: 'https://a.example/a.png', alt: words },
      { type: 'gallery', images: [{ url: 'https://a.example/a.png', alt: words }] },
      {
        type: 'chart',
        kind: 'bar',
        title: 'Tides',
        summary: words,
        labels: ['Mon'],
        series: [{ values: [1] }],
      },
    ]),
  );
  // Only elements with a string as their type are handed to the phone, so their props are what
  // counts. Both spellings of the label are looked at, and elements with neither add nothing.
  const labels = screen.UNSAFE_root.findAll(({ type }) => typeof type === 'string').flatMap(
    ({ props }) => props['aria-label'] ?? props.accessibilityLabel ?? [],
  );
  // A 7 or an object that got through would be a further member of the set and fail the
  // comparison.
  expect(new Set(labels)).toEqual(new Set(['', 'Tides']));
});
