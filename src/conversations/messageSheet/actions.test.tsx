/*
 * Checks which actions a message offers, and in which order, by drawing `Actions` in a made-up
 * workspace and reading the labels. `offered` does the drawing, with a message, a conversation and
 * server features that each case can change. A second test uses it to see that custom emoji stay
 * in their workspace.
 */
import { act, render, screen } from '@testing-library/react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { agent, message, person, room } from '#/core/workspace/fixtures';
import { loadCustomEmoji } from '#/ui/emoji/store';
import { recordUse } from '#/ui/emoji/usage';
import { Actions } from './actions';

/**
 * Jest moves `jest.mock` to the top and accepts outer variables in it whose names begin with
 * `mock`. `followState` says that the thread is followed, which is why cases with a reply expect
 * Unfollow.
 */
const mockInbox = { savedIds: new Set(['saved']), api: { followState: async () => ({ following: true }) } };
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('#/activity/inbox', () => ({ useOptionalInbox: () => mockInbox }));
jest.mock('#/work/todos', () => ({ useTodosValue: () => jest.fn() }));
jest.mock('#/content/messageActions/relayActions', () => ({ RelayActions: () => null }));

const members = new Map([person('ana'), person('ben'), agent('atlas')].map((member) => [member.id, member]));
/**
 * Written by the reader just now, so it is within the 15 minutes that the capabilities below give
 * for deleting.
 */
const RECENT = { authorMemberId: 'ana', createdAt: new Date().toISOString() };
const ALL = ['message-actions', 'message-edit', 'message-delete'];

/** The actions' names, from top to bottom. */
async function offered(
  fields: Partial<MessageRecord>,
  {
    features = ALL,
    ...place
  }: Partial<ConversationRecord> & { features?: string[]; inThread?: boolean } = {},
) {
  // Holds only a part of a workspace, hence the cast through unknown. Its `subscribe` never calls
  // back, so the values stay as they are for the whole case.
  const read = {
    me: members.get('ana'),
    member: (id: string) => members.get(id),
    api: {},
    state: { ready: true },
    capabilities: { features, messageDeleteMinutes: 15 },
  } as unknown as WorkspaceContext;
  render(
    <WorkspaceSourceContext value={{ current: () => read, subscribe: () => () => {} }}>
      <Actions
        message={message('m', 0, { body: 'Hello', ...fields })}
        conversation={room('general', place)}
        inThread={place.inThread ?? false}
        onStep={() => {}}
      />
    </WorkspaceSourceContext>,
  );
  // Lets promises such as that of `followState` settle, or the labels would be read too early.
  await act(async () => {});
  // Takes the start of a label only, so the rest of its wording can change without breaking a
  // case. The message's own "Hello" doesn't match.
  const names =
    /^(Reply|Edit|Ask|Add|Save|Remove from|Pin|Unpin|Mark|Follow|Unfollow|Copy|Share|See|Delete) ?/;
  // Finding nothing gives an empty list, not an error, which the case of the deleted message
  // relies on.
  return screen.queryAllByText(names).map((text) => names.exec(text.props.children)?.[1]);
}

// The names are compared as one string, so order counts. The same message with one reply has Pin
// after Unfollow on a server without the features, and before Mark on one with them.
test.each<[string, string, Parameters<typeof offered>]>([
  ["one's own", 'Reply Edit Ask Add Save Pin Mark Copy Delete', [RECENT]],
  [
    'on a server without relays',
    'Reply Ask Add Save Mark Unfollow Pin Copy',
    [{ replyCount: 1 }, { features: [] }],
  ],
  ['on one with them', 'Reply Ask Add Save Pin Mark Unfollow Copy', [{ replyCount: 1 }]],
  ['a saved and pinned one', 'Reply Ask Add Remove from Unpin Mark Copy', [{ id: 'saved', pinned: true }]],
  [
    'an agent in its chat',
    'Add Save Pin Mark Copy Share See',
    [{ authorMemberId: 'atlas' }, { kind: 'agent' }],
  ],
  [
    'an agent for somebody who is away',
    'Reply Ask Add Save Pin Mark Copy',
    [{ authorMemberId: 'atlas', standIn: { forMemberId: 'ben' } }],
  ],
  [
    'one that came without a text',
    'Reply Edit Ask Add Save Pin Mark Delete',
    [{ ...RECENT, body: undefined }],
  ],
  ['in an archived room', 'Add Save Mark Copy', [RECENT, { archivedAt: RECENT.createdAt }]],
  ['a deleted one in a thread', '', [{ deleted: true, body: '' }, { inThread: true }]],
])('what can be done with a message: %s', async (_, names, [fields, place]) =>
  expect((await offered(fields, place)).join(' ')).toBe(names),
);

// ":ferry:" is used in both cases, but only "harbor" has loaded it. In "rowing", which has just
// "oar", the button must be missing.
test.each([
  ['harbor', ['ferry'], true],
  ['rowing', ['oar'], false],
])(
  'an emoji of one workspace that is used often is offered there only: in %s',
  async (workspaceId, names, there) => {
    const emoji = names.map((name) => ({ id: name, name, url: `/${name}.png`, createdBy: 'ana' }));
    loadCustomEmoji({ customEmoji: async () => emoji as never }, workspaceId);
    // The emoji arrive through a promise, so they have to be there before the use is recorded and
    // the actions are drawn.
    await act(async () => {});
    recordUse(':ferry:');
    await offered({});
    expect(screen.queryByRole('button', { name: 'React with :ferry:' }) !== null).toBe(there);
  },
);
