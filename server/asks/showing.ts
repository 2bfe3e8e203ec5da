import type { MessageRecord, SystemRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { found } from '../http/refusal';
import { postSystem } from '../messages/posting';
import type { Space } from '../state/space';

/** Puts the message that tells of something into its conversation. */
export type Show = (system: SystemRecord, body: string) => MessageRecord;

/** Where the run was asked for, now. The seed has ways of its own, into the past. */
export function showIn(space: Space, { roomId }: Run): Show {
  return (system, body) =>
    postSystem(space, found(space.conversations.get(roomId), 'That conversation is gone.'), system, body);
}
