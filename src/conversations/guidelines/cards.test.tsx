/*
 * Tests the two cards and `answering` against a made-up workspace, with the api and the toast
 * mocked. `draw` puts a card under a workspace source that never reports a change; the tests press
 * what is visible and look at the calls that the mocks received. A saved answer goes from the
 * mocked api through `upsertConversation` to `stored`. Drafts outlive the cards, so they are
 * forgotten before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { agent, message, person, room, run } from '#/core/workspace/fixtures';
import { forgetWritten } from '#/core/written/written';
import { answering } from './answers';
import { GuidelineCard } from './guidelineCard';
import { ResponderCard } from './responderCard';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory refer to outside variables only if
 * their names begin with `mock`. The factory returns a function that reads `mockApi` when a card
 * is drawn, by which time it has been set.
 */
const mockApi = { setGuideline: jest.fn(), setResponder: jest.fn() };
const { setGuideline, setResponder } = mockApi;
jest.mock('./api', () => ({ useGuidelinesApi: () => mockApi }));
const mockToast = { show: jest.fn(), fail: jest.fn() };
const { show, fail } = mockToast;
// Only `useToast` is replaced; the module's other exports stay real.
jest.mock('#/ui/toast', () => ({ ...jest.requireActual('#/ui/toast'), useToast: () => mockToast }));

const account = { server: 'https://atlas.example', userId: 'me' };
const me = person('me');
/**
 * The id is the displayed name too, so a test can press "Atlas" and expect "Atlas" in the call.
 */
const shared = (id: string) => ({ ...agent(id, { shareMode: 'everyone' }), displayName: id });
const stored = jest.fn();
/**
 * Awaits the answer first: when the call is rejected, this rejects as well and `stored` isn't
 * reached.
 */
const upsertConversation = async (answer: unknown) => stored(await answer);

/**
 * `agents` are the ones that exist, `usable` the ones this person may use. They are compared by
 * identity, so `usable` has to hold the same objects.
 */
function workspaceWith(agents: Member[], usable = agents): WorkspaceContext {
  const members = new Map([me, ...agents].map((member) => [member.id, member]));
  const read = {
    account,
    me,
    agents: usable,
    member: (id: string) => members.get(id),
    displayName: (id: string) => members.get(id)?.displayName ?? 'Removed member',
    canUseAgent: (member: Member) => usable.includes(member),
    agentOnline: () => true,
    upsertConversation,
    state: {
      workspace: { id: 'w1' },
      runs: new Map([['r1', run('r1', { agentMemberId: 'Atlas', triggerMessageId: 'asked' })]]),
    },
  };
  // Only what these tests need is filled in. The cast hides the rest from the type checker: a card
  // that starts to read another field finds undefined here.
  return read as unknown as WorkspaceContext;
}

/**
 * Draws a card and returns a function that draws another element in its place, under the same
 * workspace. This is how a test changes props without losing the card's state.
 */
function draw(card: React.ReactElement, workspace = workspaceWith([])) {
  const within = (element: React.ReactElement) => (
    <WorkspaceSourceContext value={{ current: () => workspace, subscribe: () => () => {} }}>
      {element}
    </WorkspaceSourceContext>
  );
  const { rerender } = render(within(card));
  return (next: React.ReactElement) => rerender(within(next));
}

/**
 * The async `act` lets promises that are already settled run on, so a mocked save has finished
 * when this returns.
 */
const press = (name: string | RegExp) => act(async () => fireEvent.press(screen.getByText(name)));
const saveDisabled = () => screen.getByRole('button', { name: 'Save' }).props.accessibilityState.disabled;

// Most tests use the room `general`. Without `forgetWritten`, a text left by one of them would
// turn up in the next.
beforeEach(() => {
  jest.clearAllMocks();
  forgetWritten(account);
});

describe('the guideline', () => {
  const withText = (text: string): ConversationRecord => room('general', { guideline: { text } });

  // The saved text is "Be brief.". With blank lines around it, it is still the same once trimmed,
  // so there is nothing to save. 4,000 characters is the limit itself and is allowed; 4,001 is one
  // too many.
  test.each([
    ['as it was', false, 'Be brief.'],
    ['with blank lines around it', false, '\n Be brief. \n'],
    ['of 4,000 characters', true, 'x'.repeat(4000)],
    ['of 4,001 characters', false, 'x'.repeat(4001)],
  ])('%s can be saved: %s', async (_, may, draft) => {
    draw(<GuidelineCard conversation={withText('Be brief.')} />);
    await press('Edit');
    fireEvent.changeText(screen.getByPlaceholderText(/^What every agent/), draft);
    expect(saveDisabled()).toBe(!may);
  });

  // Trimming serves only to compare: the spaces around "Be kind." have to reach the server. With
  // nothing saved, the card offers "Write one" and no "Clear".
  test('is sent as typed, and a failure keeps the draft', async () => {
    draw(<GuidelineCard conversation={withText('')} />);
    expect(screen.queryByText('Edit')).toBeNull();
    await press('Write one');
    expect(screen.queryByText('Clear')).toBeNull();
    fireEvent.changeText(screen.getByPlaceholderText(/^What every agent/), ' Be kind. ');
    setGuideline.mockRejectedValueOnce(new Error());
    await press('Save');
    expect(setGuideline).toHaveBeenCalledWith('general', ' Be kind. ');
    expect(fail).toHaveBeenLastCalledWith(new Error(), "Couldn't save it.");
    expect(screen.getByDisplayValue(' Be kind. ')).toBeTruthy();

    // The card never looks into the answer, so a plain string is enough to show that it is passed
    // on.
    setGuideline.mockResolvedValueOnce('answer');
    await press('Save');
    expect(stored).toHaveBeenCalledWith('answer');
    expect(show).toHaveBeenLastCalledWith('Guideline saved. Agents here follow it from their next run.');
    expect(screen.queryByText('Save')).toBeNull();
  });

  test('stays as it was typed when its tab is left, and when it is typed while it is being saved', async () => {
    const field = () => screen.getByPlaceholderText(/^What every agent/);
    draw(<GuidelineCard conversation={withText('Be brief.')} />);
    await press('Edit');
    fireEvent.changeText(field(), 'Be kind.');
    screen.unmount();

    draw(<GuidelineCard conversation={withText('Be brief.')} />);
    await press('Edit');
    expect(screen.getByText('As you left it.')).toBeTruthy();
    // Holds the promise's `resolve`, so that the test decides when the save ends and can type
    // before it does.
    let answer = () => {};
    setGuideline.mockReturnValueOnce(
      new Promise<void>((resolve) => {
        answer = resolve;
      }),
    );
    fireEvent.press(screen.getByText('Save'));
    expect(setGuideline).toHaveBeenCalledWith('general', 'Be kind.');
    fireEvent.changeText(field(), 'Be kind to all.');
    // "Be kind." is saved now, but the field says "Be kind to all.", so the editor has to stay
    // open.
    await act(async () => answer());
    expect(screen.getByDisplayValue('Be kind to all.')).toBeTruthy();

    // Cancelling drops the draft. The conversation drawn here still has its first guideline, which
    // is what the editor starts from again.
    await press('Cancel');
    await press('Edit');
    expect(screen.getByDisplayValue('Be brief.')).toBeTruthy();
  });

  // Each limit is tried on its own. Eight times "a" with a line break and a last "a" make nine
  // lines of few characters. Seven such lines are 14 characters, and 406 more make exactly 420 in
  // eight lines, which isn't folded. The last is one character over, in a single line.
  test.each([
    ['nine short lines', true, 'a\n'.repeat(8).concat('a')],
    ['eight lines of 420 characters', false, `${'a\n'.repeat(7)}${'a'.repeat(406)}`],
    ['421 characters', true, 'a'.repeat(421)],
  ])('of %s is folded: %s', (_, folded, text) => {
    draw(<GuidelineCard conversation={withText(text)} />);
    expect(screen.queryByText('Show all') !== null).toBe(folded);
  });
});

describe('who answers in a room', () => {
  test('the only agent that can is saved at once', async () => {
    setResponder.mockResolvedValueOnce('answer');
    draw(<ResponderCard room={room('general')} />, workspaceWith([shared('Atlas')]));
    await press('A default agent answers');
    expect(setResponder).toHaveBeenCalledWith('general', 'Atlas');
    expect(show).toHaveBeenCalledWith('Atlas answers in #general now');
  });

  // With two candidates, the first press only opens the choice. After the refusal nobody answers,
  // as before, and the list is closed.
  test('one of several is picked first, and a refusal puts the choice back', async () => {
    draw(<ResponderCard room={room('general')} />, workspaceWith([shared('Atlas'), shared('Bolt')]));
    await press('A default agent answers');
    expect(setResponder).not.toHaveBeenCalled();
    setResponder.mockRejectedValueOnce(new Error('Not now.'));
    await press('Bolt');
    expect(fail).toHaveBeenCalledWith(new Error('Not now.'), expect.anything());
    expect(screen.queryByText('Bolt')).toBeNull();
  });

  test('the choice follows the room when somebody else changes it', () => {
    const workspace = workspaceWith([shared('Atlas'), shared('Bolt')]);
    const again = draw(<ResponderCard room={room('general')} />, workspace);
    expect(screen.queryByText('Atlas')).toBeNull();
    again(<ResponderCard room={room('general', { answerAgentId: 'Atlas' })} />);
    expect(screen.getByText('Atlas')).toBeTruthy();
  });

  // Nobody is usable, yet `member` still finds Atlas: that is the difference the card has to
  // explain.
  test('an agent that the person may not use is listed, with a word on what that means', () => {
    const workspace = workspaceWith([shared('Atlas')], []);
    draw(<ResponderCard room={room('general', { answerAgentId: 'Atlas' })} />, workspace);
    expect(screen.getByText('Atlas')).toBeTruthy();
    expect(screen.getByText(/^Atlas isn't shared with you/)).toBeTruthy();
  });

  const answersIn = room('general', { answerAgentId: 'Atlas' });
  // The workspace's one run was started by the message `asked` and belongs to Atlas, so that
  // thread counts although someone else wrote its root. `m2` has neither the author nor a run. The
  // direct message names an answering agent, but only the kind `room` is looked at.
  test.each([
    ['a room', true, answersIn, undefined],
    ['a thread of its own', true, answersIn, message('m1', 0, { authorMemberId: 'Atlas' })],
    ['a thread that set it to work', true, answersIn, message('asked', 0)],
    ["someone else's thread", false, answersIn, message('m2', 0)],
    ['a direct message', false, { ...answersIn, kind: 'dm' as const }, undefined],
  ])('the composer tells of it in %s: %s', (_, told, conversation, root) => {
    expect(answering(workspaceWith([shared('Atlas')]), conversation, root)?.handle).toBe(
      told ? 'Atlas' : undefined,
    );
  });
});
