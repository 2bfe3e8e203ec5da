import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Account } from '#/core/session/accounts';
import { plainText } from '#/core/text/markdown';
import type { WorkspaceState } from './state';

const MINUTE = 60_000;

const CARD_PARTS = [
  'poll',
  'voiceCall',
  'huddle',
  'scheduledHuddle',
  'voice',
  'app',
  'ask',
  'standIn',
  'automation',
  'imported',
  'postedFor',
  'command',
  'bot',
] as const satisfies (keyof MessageRecord)[];

/** Whether a message shows something like a poll or a call, which its author can neither edit nor delete. */
export function isCard(message: MessageRecord): boolean {
  return (
    CARD_PARTS.some((part) => Boolean(message[part])) ||
    (message.blocks ?? []).some((block) => block.type === 'task')
  );
}

export function editable(message: MessageRecord, meId: string): boolean {
  return (
    message.kind === 'message' &&
    message.authorMemberId === meId &&
    !message.deleted &&
    !message.observerNote &&
    !isCard(message)
  );
}

/** Milliseconds during which the author may still delete the message. */
export function deleteTimeLeft(message: MessageRecord, minutes: number, now: number): number {
  return Math.max(0, Date.parse(message.createdAt) + minutes * MINUTE - now);
}

export function canDelete(
  message: MessageRecord,
  meId: string,
  minutes: number | null | undefined,
  now = Date.now(),
): boolean {
  return (
    Boolean(minutes) &&
    message.kind === 'message' &&
    !message.deleted &&
    message.authorMemberId === meId &&
    !isCard(message) &&
    deleteTimeLeft(message, minutes ?? 0, now) > 0
  );
}

export function timeLeftLabel(milliseconds: number): string {
  const minutes = Math.floor(milliseconds / MINUTE);
  return minutes < 1 ? 'under a minute left' : `${minutes} min left`;
}

/** Whether a deleted message leaves the list. It stays while it has replies. */
export function isGone(message: MessageRecord): boolean {
  return Boolean(message.deleted) && (message.parentId !== null || !message.replyCount);
}

/** A message as lists of conversations show their newest one. */
export function previewOf(message: MessageRecord): LatestPreview {
  const clip = message.attachments?.find((attachment) => attachment.clip)?.clip;
  return {
    roomId: message.roomId,
    messageId: message.id,
    authorMemberId: message.authorMemberId,
    parentId: message.parentId,
    body: message.body.slice(0, 200),
    createdAt: message.createdAt,
    files: message.attachments?.length ?? 0,
    clip: clip ? { kind: clip.kind, durationMs: clip.durationMs } : null,
  };
}

/** The new text of an edit, or null when it changes nothing. */
export function editToSend(oldBody: string, text: string): string | null {
  const edited = text.trim();
  return edited !== '' && edited !== oldBody.trim() ? edited : null;
}

/** What a person may do with a message. */
export interface MessageAbilities {
  react: boolean;
  reply: boolean;
  edit: boolean;
  delete: boolean;
  pin: boolean;
  copy: boolean;
  askAgent: boolean;
  /** To-dos, saving, marking unread and following. */
  personal: boolean;
}

export interface AbilityOptions {
  inThread?: boolean;
  /** The server lets people edit. */
  canEdit?: boolean;
  /** For how long the server lets people delete. */
  deleteMinutes?: number | null;
  now?: number;
}

export function messageAbilities(
  message: MessageRecord,
  conversation: ConversationRecord,
  meId: string,
  { inThread = false, canEdit = false, deleteMinutes, now }: AbilityOptions = {},
): MessageAbilities {
  const open = conversation.canPost !== false && !conversation.archivedAt;
  const threads = open && !inThread && conversation.kind !== 'agent';
  const gone = Boolean(message.deleted);
  const answerable = open && !gone && !message.observerNote;
  return {
    react: answerable,
    // A deleted root keeps its thread.
    reply: threads && (gone || answerable),
    edit: answerable && canEdit && editable(message, meId),
    delete: !conversation.archivedAt && canDelete(message, meId, deleteMinutes, now),
    pin: open && !gone,
    copy: !gone && Boolean(message.body?.trim()),
    askAgent: answerable && conversation.kind !== 'agent',
    personal: !gone && message.kind === 'message',
  };
}

/** What a message says, or what it brings when it says nothing. */
export function itemText({ body, attachments = [] }: Pick<MessageRecord, 'body' | 'attachments'>): string {
  const text = plainText(body).trim();
  const [first] = attachments;
  if (text || !first) return text;
  if (attachments.some(({ clip }) => clip)) return 'Sent a recording';
  return attachments.length === 1 ? `Sent ${first.name}` : `Sent ${attachments.length} files`;
}

/** Who is reading in which workspace: parts of the workspace's context. */
interface Reading {
  account: Pick<Account, 'server' | 'userId'>;
  state: Pick<WorkspaceState, 'workspace'>;
}

/** Several people may use the phone, each with positions of their own. */
const readPositions = new Map<string, string | null>();

const positionKey = ({ account, state }: Reading, conversationId: string) =>
  [account.server, account.userId, state.workspace.id, conversationId].join('|');

/** Remembers, before a conversation is marked read, how far the person had come. */
export function noteReadPosition(reading: Reading, conversation: ConversationRecord | undefined): void {
  if (!conversation || (!conversation.unread && !conversation.mentions)) return;
  readPositions.set(positionKey(reading, conversation.id), conversation.lastReadAt ?? null);
}

/** How far the person had read a conversation before they read its last new messages. */
export function readPosition(reading: Reading, conversationId: string): string | null | undefined {
  return readPositions.get(positionKey(reading, conversationId));
}

/**
 * Whether the person gets a notice when a relay or service posts. Services give notice until the person has
 * chosen a level, relays that members built only at "all".
 */
export function updateReaches(message: MessageRecord, conversation: ConversationRecord): boolean {
  if (!message.bot || conversation.kind !== 'room' || conversation.notify === 'off') return false;
  if (conversation.notify === 'all') return true;
  return conversation.notifyChosen === false && message.bot.kind !== 'custom';
}

export function mentionsLabel(conversation: ConversationRecord): string {
  return conversation.notifyChosen === false
    ? '@mentions, agent replies and service updates'
    : 'Only @mentions and agent replies';
}
