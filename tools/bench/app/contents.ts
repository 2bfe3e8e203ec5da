/*
 * Two measures use this: one scrolls through a conversation filled here, the other watches what a
 * single run causes to be drawn. Messages go in through the server's own posting, and every third
 * one also gets a run. A run is put in the workspace's map first and then announced with its first
 * step, and later steps take that same path.
 */
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { tell, workOf } from '../../../server/agents/runs';
import { seatOf } from '../../../server/conversations/conversations';
import { countVotes } from '../../../server/messages/polls';
import { addMessage } from '../../../server/messages/posting';
import { newId } from '../../../server/state/ids';
import type { Conversation, Space } from '../../../server/state/space';

const MINUTE = 60_000;

/** Fills a conversation with copies of what agents, relays and polls show the demo team, and with agents' work. */
export function showContents(space: Space, conversation: Conversation, count: number): void {
  const shown = [...space.messages.values()].filter(
    ({ blocks, card, poll }) => blocks?.length || card || poll,
  );
  // With 500 messages the first is dated 500 minutes ago and the last one minute ago, so none lies
  // in the future.
  const first = Date.parse(space.now()) - count * MINUTE;
  for (let index = 0; index < count; index++) {
    const { body, authorMemberId, bot, blocks, blockState, card, poll } = shown[
      index % shown.length
    ] as MessageRecord;
    const createdAt = new Date(first + index * MINUTE).toISOString();
    const fields = { body, authorMemberId, bot, blocks, blockState, card, poll, createdAt };
    const message = addMessage(space, conversation, fields);
    if (poll) countVotes(space, message, {});
    // Messages 0, 3, 6 and 9 get a failed, running, declined and queued run, and message 12 starts
    // over with failed.
    if (index % 3 === 0) work(space, message, WORK[(index / 3) % WORK.length]);
  }
  seatOf(conversation, 'member_ana').lastReadAt = space.now();
}

const WORK: Run['status'][] = ['failed', 'running', 'declined', 'queued'];

/** Agent work that a message started. It stands still, whatever else the server does. */
export function work(space: Space, message: MessageRecord, status: Run['status'] = 'running'): Run {
  const { id, roomId, createdAt } = message;
  const run: Run = {
    id: newId('run'),
    roomId,
    status,
    agentMemberId: 'agent_scout',
    requestedBy: 'member_ana',
    triggerMessageId: id,
    threadRootId: id,
    createdAt,
    startedAt: status === 'queued' ? null : createdAt,
    activity: [],
    permissions: [],
  };
  workOf(space).runs.set(run.id, run);
  takeStep(space, run, 'Reading docs/tides.md');
  return run;
}

export function takeStep(space: Space, run: Run, text: string): void {
  // A new array takes the place of the old one, so an activity list handed out earlier stays as it
  // was.
  run.activity = [...run.activity, { kind: 'tool', text, at: space.now() }];
  tell(space, run);
}
