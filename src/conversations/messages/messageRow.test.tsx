/*
 * Renders message rows against a hand-built workspace and checks what a reader sees, from the
 * author's link to folding, tickets and reactions. `workspace` builds the stub, `Row` provides it
 * through context, and `post` makes variants of one message, `m1`. A test sets `canPost` and
 * `tickets` before it renders, and `beforeEach` puts them back. The test about redraws uses a
 * source it can change, and one table covers `PendingRow`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { Profiler } from 'react';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { agent, message, person, room, run } from '#/core/workspace/fixtures';
import { TodosProvider } from '#/work/todos';
import { MessageRow, type MessageRowProps } from './messageRow';
import { PendingRow } from './pendingRow';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
// Jest lifts this call above the imports, so the factory fetches `Text` itself. Printing the run's
// id makes each ticket findable.
jest.mock('#/content/runs/runTicket', () => {
  const { Text } = jest.requireActual('react-native');
  return { RunTicket: ({ run }: { run: Run }) => <Text>{`ticket ${run.id}`}</Text> };
});

const members = new Map(
  [
    person('ana', { displayName: 'Ana Lee' }),
    person('ben', { displayName: 'Ben Ito' }),
    { ...agent('atlas'), displayName: 'Atlas' },
  ].map((member) => [member.id, member]),
);
const react = jest.fn(async () => {});
const api = { react };
/**
 * Goes into the room when `workspace` is called, so it must be set before a render; `tickets` is
 * read later, at each `ticketsFor` call.
 */
let canPost = true;
let tickets: Run[] = [];

/** As much of a workspace as rows read. */
const workspace = () => {
  const read = {
    me: members.get('ana'),
    member: (id: string) => members.get(id),
    displayName: (id: string) => members.get(id)?.displayName ?? 'Removed member',
    agentRunning: () => undefined,
    ticketsFor: () => tickets,
    api,
    capabilities: { features: ['relay-dms'] },
    state: { conversations: new Map([['general', room('general', { canPost })]]), archived: new Map() },
  };
  return read as unknown as WorkspaceContext;
};

/**
 * Its `subscribe` ignores the listener, so a changed workspace reaches the row only through a
 * rerender. `props` are spread last and win over the defaults.
 */
function Row(props: Partial<MessageRowProps> & { message: MessageRecord }) {
  const current = workspace();
  return (
    <WorkspaceSourceContext value={{ current: () => current, subscribe: () => () => {} }}>
      <TodosProvider>
        <MessageRow grouped={false} inRoom onLongPress={() => {}} {...props} />
      </TodosProvider>
    </WorkspaceSourceContext>
  );
}

const post = (fields: Partial<MessageRecord>) => message('m1', 0, { body: 'Hello', ...fields });
const shows = (text: string) => screen.queryByText(text) !== null;

beforeEach(() => {
  canPost = true;
  tickets = [];
  jest.clearAllMocks();
});

test.each<[string, Partial<MessageRecord>, string, string | undefined]>([
  ['a person', {}, 'Ben Ito', '/person/ben'],
  ['an agent', { authorMemberId: 'atlas' }, 'Atlas', '/agent/atlas'],
  [
    'the person that an agent answered for',
    { authorMemberId: 'atlas', standIn: { forMemberId: 'ben' } },
    'Ben Ito',
    '/person/ben',
  ],
  [
    'the stand-in itself, when nobody knows for whom',
    { authorMemberId: 'atlas', standIn: { forMemberId: 'zoe' } },
    'Atlas',
    '/agent/atlas',
  ],
  ['a relay', { authorMemberId: null, bot: { id: 'b1', name: 'Deploys' } }, 'Deploys', '/relay/b1'],
  ['someone who left', { authorMemberId: 'zoe', formerAuthor: { displayName: 'Zoe' } }, 'Zoe', undefined],
  ['nobody known', { authorMemberId: 'zoe' }, 'Removed member', undefined],
])('a message shows %s as its author', (_, fields, name, profile) => {
  render(<Row message={post(fields)} />);
  fireEvent.press(screen.getByText(name));
  if (profile) expect(router.push).toHaveBeenCalledWith(profile);
  else expect(router.push).not.toHaveBeenCalled();
});

// Both cards are `standalone`, but the one with a title isn't compact, so the text stays beside
// it. Blocks replace the text only when a bot posted them.
test.each<[string, Partial<MessageRecord>, boolean]>([
  ['a poll', { poll: { question: 'Lunch?', options: [] } }, false],
  ['a card that stands for the message', { card: { standalone: true, body: 'Merged' } }, false],
  ['a card beside the text', { card: { standalone: true, title: 'Merged' } }, true],
  ['structured content of a relay', { bot: { id: 'b', name: 'B' }, blocks: [{ type: 'divider' }] }, false],
  ['structured content of a person', { blocks: [{ type: 'divider' }] }, true],
  ['a deletion', { deleted: true }, false],
])('the text shows beside %s or not', (_, fields, text) => {
  render(<Row message={post(fields)} />);
  expect(shows('Hello')).toBe(text);
});

test('a message that nobody can draw leaves the others alone, and the next one in its row', () => {
  const quiet = jest.spyOn(console, 'error').mockImplementation(() => {});
  // The null entry throws as soon as `MessageReactions` destructures it, while rendering below
  // `RowBoundary`. The spy keeps React's report of the caught error out of the output.
  const broken = { ...post({}), reactions: [null] } as unknown as MessageRecord;
  const view = render(<Row message={broken} />);
  expect(shows("This message can't be shown.")).toBe(true);
  // A different record object in the same mounted row makes the boundary drop its failure and
  // render its children again.
  view.rerender(<Row message={post({})} />);
  expect(shows('Hello')).toBe(true);
  quiet.mockRestore();
});

test('a long message stays open in whatever row it comes back', () => {
  const body = 'Hello again, and again, and once more. '.repeat(15);
  const measure = (height: number) =>
    fireEvent(screen.getByText(/^Hello/), 'layout', { nativeEvent: { layout: { height } } });
  const view = render(<Row message={post({ body })} />);
  // The fold limit lies between these two heights: 520 leaves the text whole, 521 brings up the
  // button.
  measure(520);
  expect(shows('Read more')).toBe(false);
  measure(521);
  fireEvent.press(screen.getByText('Read more'));
  // All of a text may be lower than its beginning.
  measure(100);
  expect(shows('Show less')).toBe(true);

  // `m2` in the same row starts folded, while `m1` is open again even after a full unmount, so the
  // choice must outlive the component and go by the message's id.
  view.rerender(<Row message={post({ id: 'm2', body })} />);
  expect(shows('Show less')).toBe(false);
  view.unmount();
  render(<Row message={post({ body })} />);
  expect(shows('Show less')).toBe(true);
});

test('what happens elsewhere in the workspace draws no row again', () => {
  let current = workspace();
  const listeners = new Set<() => void>();
  const source = {
    current: () => current,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
  const change = (next: WorkspaceContext) =>
    act(() => {
      current = next;
      for (const listener of listeners) listener();
    });
  const drawn = jest.fn();
  const reactions = [{ emoji: '👍', memberIds: ['ben'] }];
  const message = post({ reactions, replyCount: 1, replyAuthorIds: ['ben', 'atlas'] });
  render(
    <WorkspaceSourceContext value={source}>
      <TodosProvider>
        <Profiler id="row" onRender={drawn}>
          <MessageRow message={message} grouped={false} inRoom onLongPress={() => {}} />
        </Profiler>
      </TodosProvider>
    </WorkspaceSourceContext>,
  );
  drawn.mockClear();

  // This workspace has the same content, but all its functions and lists are new ones.
  change(workspace());
  expect(drawn).not.toHaveBeenCalled();
  const renamed = person('ben', { displayName: 'Benno' });
  // One renamed member is enough to draw the row again, which shows that the quiet before came
  // from equal content and not from a lost subscription.
  change({ ...workspace(), member: (id) => (id === 'ben' ? renamed : undefined) });
  expect(shows('Benno')).toBe(true);
});

test('the ticket of finished work goes by itself, shortly after', () => {
  // Must come before `Date.now` is read, so that the finish times and the row's timers share one
  // clock.
  jest.useFakeTimers();
  const done = (id: string, ago: number) =>
    run(id, { status: 'succeeded', finishedAt: new Date(Date.now() - ago).toISOString() });
  // `old` is 2500 ms past its finish at the start and isn't shown. After 1550 ms `early` is at
  // 2550 and gone while `late` is at 1550 and stays; after 2600 ms `late` is gone too. `failed`
  // has no such limit.
  tickets = [done('late', 0), done('early', 1000), done('old', 2500), run('failed', { status: 'failed' })];
  render(<Row message={post({})} />);
  const shown = () => ['late', 'early', 'old', 'failed'].filter((id) => shows(`ticket ${id}`));
  expect(shown()).toEqual(['late', 'early', 'failed']);
  act(() => jest.advanceTimersByTime(1550));
  expect(shown()).toEqual(['late', 'failed']);
  act(() => jest.advanceTimersByTime(1050));
  expect(shown()).toEqual(['failed']);
  jest.useRealTimers();
});

test.each([true, false])('reactions can be given by those who may post: %s', async (may) => {
  canPost = may;
  const message = post({ reactions: [{ emoji: '👍', memberIds: ['ben', 'ana'] }] });
  render(<Row message={message} onAddReaction={() => {}} />);
  const tap = () => fireEvent.press(screen.getByLabelText('👍 2, Ben Ito, You'));
  tap();
  // Falls while the first request is still pending, so `useReact` drops it.
  tap();
  expect(react).toHaveBeenCalledTimes(may ? 1 : 0);
  // Lets the promise of `react` settle, which clears the pending entry, so that the third tap is
  // sent again.
  await act(async () => {});
  tap();
  expect(react).toHaveBeenCalledTimes(may ? 2 : 0);
  expect(screen.queryByLabelText('Add a reaction') !== null).toBe(may);
});

test.each([
  [{ status: 'sending' }, 'Sending…'],
  [{ status: 'sending', progress: 0 }, 'Sending 0%'],
  [{ status: 'sending', progress: 0.456 }, 'Sending 46%'],
  [{ status: 'failed' }, "Couldn't send."],
  [{ status: 'failed', error: 'Too large.' }, 'Too large.'],
] as const)('a message on its way, %j, says "%s"', (state, text) => {
  const current = workspace();
  render(
    <WorkspaceSourceContext value={{ current: () => current, subscribe: () => () => {} }}>
      <PendingRow
        pending={{ id: 'p', body: 'Hi', fileNames: [], parentId: null, ...state }}
        onRetry={() => {}}
        onDiscard={() => {}}
      />
    </WorkspaceSourceContext>,
  );
  expect(shows(text)).toBe(true);
});

test('the words of a message offer what holding it does, and the message around them is no stop', () => {
  const onLongPress = jest.fn();
  render(<Row message={post({})} onLongPress={onLongPress} />);
  const words = screen.getByText('Hello');
  expect(words.props.accessibilityActions).toEqual([{ name: 'hold', label: 'More actions' }]);
  fireEvent(words, 'accessibilityAction', { nativeEvent: { actionName: 'hold' } });
  expect(onLongPress).toHaveBeenCalledTimes(1);
  // The words already carry the action, so the element around them must take no focus and offer no
  // actions, or a screen reader would stop twice for one message.
  const [around] = screen.UNSAFE_getAllByProps({ importantForAccessibility: 'no', accessible: false });
  expect(around?.props).toMatchObject({ focusable: false });
  expect(around?.props.accessibilityActions).toBeUndefined();
});
