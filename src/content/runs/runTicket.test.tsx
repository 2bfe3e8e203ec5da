/*
 * Checks the ticket of a run against a real store, mostly as one person, Ana, sees it. `open`
 * fills the store, draws the ticket and hands back `tell` for news of a run, `ask` for permission
 * requests and `drawn`, which counts renders. Two tests use `createPlace` instead, because they
 * set the list of approvals directly.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Profiler } from 'react';
import type { PermissionRequest, Run } from '#/core/records/runs';
import type { Api } from '#/core/server/api';
import { useWorkspaceValue, WorkspaceSourceContext } from '#/core/workspace/context';
import { agent, person, run, workspace } from '#/core/workspace/fixtures';
import type { Operations } from '#/core/workspace/operations';
import { initialState } from '#/core/workspace/state';
import { createStore } from '#/core/workspace/store';
import { createPlace } from '#/core/workspace/testing';
import { createView } from '#/core/workspace/view';
import { Button } from '#/ui/controls/button';
import { RunTicket } from './runTicket';
import { RunWish } from './wish';

// Tests move the clock by hand, so the short "done" moment and the pause before a press counts
// take no real time.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function Ticket({ id }: { id: string }) {
  // Reads the run from the store as a selector, so an event that leaves this run as it was needn't
  // draw the ticket again. The last test depends on that.
  const shown = useWorkspaceValue(({ state }) => state.runs.get(id));
  return shown && <RunTicket run={shown} />;
}

/** The ticket of one run as its news come in, to Ana. */
function open(first: Partial<Run>) {
  const ana = person('ana');
  const store = createStore({
    state: initialState(workspace, ana),
    connection: 'online',
    retryIn: null,
    openRooms: [],
    account: { server: 'https://s', token: 't', userId: 'u', name: 'Ana', email: '' },
    user: { id: 'u', name: 'Ana', email: '' },
  });
  const members = [ana, person('ben', { displayName: 'Ben Ito' }), agent('bot')];
  store.dispatch({ type: 'loaded', workspace, members, conversations: [], gateways: [] });
  // `act` lets React finish the updates before the test looks at the screen. Another `id` sends
  // news of a different run.
  const tell = (changes: Partial<Run>, id = 'r1') => {
    const event = { type: 'run.updated' as const, run: run(id, changes) };
    act(() => store.dispatch({ type: 'event', event, meId: 'ana', meHandle: 'ana', focused: true }));
  };
  // The run has to be in the store before the first render, so that its first status counts as one
  // the person didn't see change.
  tell(first);

  const drawn = jest.fn();
  const current = createView(store, {} as Api, ana, {} as Operations);
  render(
    <WorkspaceSourceContext value={{ current, subscribe: store.subscribe }}>
      <Profiler id="r1" onRender={drawn}>
        <Ticket id="r1" />
      </Profiler>
    </WorkspaceSourceContext>,
  );
  const ask = (request: Partial<PermissionRequest>) =>
    act(() => store.dispatch({ type: 'permissions', permissions: [request as PermissionRequest] }));
  return { tell, ask, drawn };
}

// The same final status is reached in two ways: present from the start it shows nothing, while
// after "running" it shows the card. 2100 ms later that card is gone too.
test('only a run that ends before the eyes of the person says that it is done, for a moment', () => {
  open({ status: 'succeeded' });
  expect(screen.toJSON()).toBeNull();
  const { tell } = open({ status: 'running' });
  tell({ status: 'succeeded' });
  expect(screen.getByText('bot is done')).toBeTruthy();
  act(() => jest.advanceTimersByTime(2100));
  expect(screen.toJSON()).toBeNull();
});

// An update with an empty `activity` must not wipe the steps that are already known.
test('the steps of a running run stay when news of it come without them', () => {
  const { tell } = open({ status: 'running', activity: [{ kind: 'tool', text: 'Running make', at: '' }] });
  tell({ status: 'running', activity: [] });
  expect(screen.getByText('1 step so far')).toBeTruthy();
});

test('whoever listens hears of the same wait that the ticket shows', () => {
  open({ status: 'running', activity: [{ kind: 'tool', text: 'Waiting for Ben', at: '' }] });
  expect(screen.getByRole('button', { name: /^bot is waiting for Ben/ })).toBeTruthy();
});

test('only what the workspace asks the person has buttons', () => {
  // Ana is among the deciders here, and still gets no buttons: an entry on the run itself only
  // says who is being waited for. The buttons come once the workspace's own list holds the
  // request.
  const permissions = [{ id: 'p1', summary: 'Run make', deciderIds: ['ben', 'ana'] }];
  const { ask } = open({ status: 'running', permissions });
  expect(screen.getByText('bot is waiting for Ben to allow: Run make')).toBeTruthy();
  expect(screen.queryByText('Allow')).toBeNull();
  // The input is not valid JSON on purpose. `subjectOf` turns it into null, and the request must
  // still be drawn with its buttons.
  ask({ id: 'p1', summary: 'Run make', input: 'no JSON' });
  expect(screen.getByText('bot wants to run make')).toBeTruthy();
  expect(screen.getByText('Allow')).toBeTruthy();
});

// The second wish is the word "undefined" itself, which must be shown like other words and not be
// taken for a missing text.
test.each(['delete the tickets', 'undefined'])("an agent's owner reads what is asked of it: %s", (wish) => {
  const asked = run('r1', { status: 'approval', requestedBy: 'ben' });
  const bot = agent('bot');
  const { show, state } = createPlace([], {
    api: {} as Api,
    member: (id) => (id === 'bot' ? bot : undefined),
    displayName: () => 'Ben',
    agentGateway: () => undefined,
  });
  Object.assign(state(), { approvals: [{ run: asked, where: '#general', text: `@bot ${wish}` }] });
  show(<RunTicket run={asked} />);
  expect(screen.getByText('Approve')).toBeTruthy();
  expect(screen.getByText(`“${wish}”`)).toBeTruthy();
});

test('a request that comes or grows elsewhere puts no “Approve” under the finger', async () => {
  const approve = jest.fn();
  const { show, state, change } = createPlace([]);
  show(
    <RunWish runId="r1">
      <Button onPress={approve}>Approve</Button>
    </RunWish>,
  );
  const pressAfter = async (ms: number) => {
    await act(async () => jest.advanceTimersByTime(ms));
    fireEvent.press(screen.getByText('Approve'));
  };
  // Each round presses once after a quiet second, which counts, and once 100 ms after the text has
  // changed, which must not. The first round covers a request that appears, the second one that
  // changes, so two of the four presses get through.
  for (const text of ['Sort the tickets', 'Delete the tickets']) {
    await pressAfter(1000);
    await change({ state: { ...state(), approvals: [{ run: run('r2'), where: '#general', text }] } });
    await pressAfter(100);
  }
  expect(approve).toHaveBeenCalledTimes(2);
});

test('a step of one run draws the ticket of no other', () => {
  const { tell, drawn } = open({ status: 'running', agentMemberId: 'bot' });
  // Forgets the renders of the first drawing, so that what is counted below comes from the events.
  drawn.mockClear();
  tell({ status: 'running', activity: [{ kind: 'tool', text: 'Running make', at: '' }] }, 'r2');
  expect(drawn).not.toHaveBeenCalled();
  // The same step sent to the ticket's own run must draw it. Without this check the test would
  // also pass if the profiler recorded nothing.
  tell({ status: 'running', activity: [{ kind: 'tool', text: 'Running make', at: '' }] });
  expect(drawn).toHaveBeenCalled();
});
