/*
 * Builds records whose defaults fit together: `ben` writes in `general`, agents belong to `ana`,
 * and both are members of a built room. Each builder spreads `fields` last, so a test names only
 * what matters to it.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import type { Member, Workspace } from '#/core/records/workspace';

/** Records for tests, complete in what the core reads. */

export const workspace: Workspace = {
  id: 'w1',
  name: 'Atlas',
  capabilities: { files: true, mail: true, transcription: 'off', features: ['room-archive', 'dm-archive'] },
};

/** Minute `at` of one day: 5 is five past noon. */
export const minute = (at: number) => new Date(Date.UTC(2025, 2, 12, 12, at)).toISOString();

export const person = (id: string, fields: Partial<Member> = {}): Member => ({
  id,
  kind: 'human',
  handle: id,
  displayName: id,
  ...fields,
});

/**
 * Here `fields` change the nested `agent` part, not the member: handle and display name stay the
 * id.
 */
export const agent = (id: string, fields: Partial<Member['agent'] & object> = {}): Member => ({
  ...person(id),
  kind: 'agent',
  agent: { ownerMemberId: 'ana', shareMode: 'private', gatewayId: null, ...fields },
});

export const room = (id: string, fields: Partial<ConversationRecord> = {}): ConversationRecord => ({
  id,
  kind: 'room',
  name: id,
  memberIds: ['ana', 'ben'],
  observerIds: [],
  canPost: true,
  unread: 0,
  mentions: 0,
  notify: 'mentions',
  ...fields,
});

/**
 * `at` is a minute, so a higher one sorts later: `message('m1', 5)` has the body `m1` and is from
 * 12:05 UTC.
 */
export const message = (id: string, at: number, fields: Partial<MessageRecord> = {}): MessageRecord => ({
  id,
  roomId: 'general',
  parentId: null,
  kind: 'message',
  authorMemberId: 'ben',
  body: id,
  createdAt: minute(at),
  ...fields,
});

/**
 * Starts at minute 0 unless `createdAt` is given, so several runs share one time by default.
 */
export const run = (id: string, fields: Partial<Run> = {}): Run => ({
  id,
  roomId: 'general',
  status: 'running',
  agentMemberId: 'bot',
  createdAt: minute(0),
  activity: [],
  permissions: [],
  ...fields,
});
