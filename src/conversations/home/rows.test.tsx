/*
 * Checks which rows of the home lists draw again after a workspace event, and what they then say.
 * The real store and view feed the rows through the context, and a Profiler around each row
 * records its name when it draws. The function that open returns dispatches one event and gives
 * back the names drawn because of it.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Profiler, type ReactElement } from 'react';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Api } from '#/core/server/api';
import { WorkspaceSourceContext } from '#/core/workspace/context';
import { agent, message, person, room, run, workspace } from '#/core/workspace/fixtures';
import type { Operations } from '#/core/workspace/operations';
import { initialState } from '#/core/workspace/state';
import { createStore } from '#/core/workspace/store';
import { createView } from '#/core/workspace/view';
import { AgentRow } from './agentRow';
import { DirectRow } from './directRow';
import { RoomRow } from './roomRow';

// The rows' navigation gets a stub for its router, so no real one is needed.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const ana = person('ana');

/** The rows of a small workspace that changes as a real one does, and who was drawn since the last change. */
function open(rows: Record<string, ReactElement>) {
  const store = createStore({
    state: initialState(workspace, ana),
    connection: 'online',
    retryIn: null,
    openRooms: [],
    account: { server: 'https://s', token: 't', userId: 'u', name: 'Ana', email: '' },
    user: { id: 'u', name: 'Ana', email: '' },
  });
  // “design” and “atlas” are bystanders that no event below concerns. “gone” is a member of the
  // chat but not of the workspace, which the last test needs.
  store.dispatch({
    type: 'loaded',
    workspace,
    members: [ana, person('ben', { displayName: 'Ben Ito' }), agent('bot'), agent('atlas')],
    conversations: [
      room('general'),
      room('design'),
      room('chat', { kind: 'dm', memberIds: ['ana', 'gone'] }),
    ],
    gateways: [],
  });
  const current = createView(store, {} as Api, ana, {} as Operations);
  // A set, so a row that draws twice for one event is still listed once.
  const drawn = new Set<string>();
  render(
    <WorkspaceSourceContext value={{ current, subscribe: store.subscribe }}>
      {Object.entries(rows).map(([name, row]) => (
        <Profiler key={name} id={name} onRender={(id) => drawn.add(id)}>
          {row}
        </Profiler>
      ))}
    </WorkspaceSourceContext>,
  );
  return (event: WorkspaceEvent) => {
    // Forgets the first render and earlier events, so that the result belongs to this event alone.
    drawn.clear();
    // act flushes React's updates before it returns; without it the names could be read too early.
    act(() => store.dispatch({ type: 'event', event, meId: 'ana', meHandle: 'ana', focused: true }));
    return [...drawn];
  };
}

test('an event draws the rows that it concerns, and no other', () => {
  const happens = open({
    general: <RoomRow id="general" divider={false} />,
    design: <RoomRow id="design" divider />,
    chat: <DirectRow id="chat" divider={false} />,
    bot: <AgentRow id="bot" divider={false} />,
    atlas: <AgentRow id="atlas" divider />,
  });

  const news = message('m1', 1, { body: 'The **ferry** is in' });
  // The bot's row stays still, since a message concerns the room and not the agent.
  expect(happens({ type: 'message.created', message: news })).toEqual(['general']);
  expect(screen.getByText('Ben: The ferry is in')).toBeOnTheScreen();

  const work = run('r1', { activity: [{ kind: 'tool', text: 'Reading', at: '' }] });
  // A run shows in two places, the room it works in and the agent that does it. The names come in
  // the order of the rows, and toEqual checks that order too.
  expect(happens({ type: 'run.updated', run: work })).toEqual(['general', 'bot']);
  expect(screen.getByText('bot · Reading')).toBeOnTheScreen();
  expect(screen.getByText('Working in #general · Reading')).toBeOnTheScreen();
});

// The chat's other member has no record to take a name from, so the row has to fall back to
// “Someone” and “?”.
test('whoever has left the team keeps a place in a direct message', () => {
  open({ chat: <DirectRow id="chat" divider={false} /> });
  expect(screen.getByText('Someone')).toBeOnTheScreen();
  expect(screen.getByText('?')).toBeOnTheScreen();
});
