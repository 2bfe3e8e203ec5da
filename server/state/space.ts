import type { ConversationRecord, NotifyLevel } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Capabilities, Gateway, Member, Workspace } from '#/core/records/workspace';
import { capabilitiesOf, type ServerAge, VERSION } from './features';
import { newId, newInviteCode } from './ids';
import type { World } from './world';

/** What a conversation is to one of its members. */
export interface Seat {
  lastReadAt: string | null;
  /** Messages that the member marked by themselves, whatever the read position says: true is unread. */
  marks: Map<string, boolean>;
  notify: NotifyLevel;
  notifyChosen: boolean;
}

type PersonalFields =
  'unread' | 'mentions' | 'notify' | 'notifyChosen' | 'lastReadAt' | 'canPost' | 'pinCount';

/** A conversation as it is to everybody. */
export type SharedConversation = Omit<ConversationRecord, PersonalFields> &
  Required<Pick<ConversationRecord, 'agents' | 'observerIds' | 'createdAt'>>;

/** One stretch of a private agent chat, with a memory of its own. */
export interface ChatSession {
  id: string;
  startedAt: string;
  messageIds: Set<string>;
}

export interface Conversation {
  record: SharedConversation;
  seats: Map<string, Seat>;
  /** Replies included, oldest first. */
  messages: MessageRecord[];
  pins: { messageId: string; pinnedBy: string; pinnedAt: string }[];
  /** Private agent chats only; the last one is current. */
  sessions: ChatSession[];
}

/** One workspace. */
export class Space {
  readonly members = new Map<string, Member>();
  readonly gateways = new Map<string, Gateway>();
  readonly conversations = new Map<string, Conversation>();
  /** Every message by its id. */
  readonly messages = new Map<string, MessageRecord>();
  readonly record: Workspace & { capabilities: Capabilities & { features: string[] }; inviteCode: string };
  /** Which person a member is. */
  private readonly memberOf = new Map<string, string>();
  private lastStamp = 0;

  constructor(
    readonly world: World,
    fields: { id?: string; name: string; description?: string; inviteCode?: string; age?: ServerAge },
  ) {
    this.record = {
      id: fields.id ?? newId('ws'),
      name: fields.name,
      description: fields.description ?? null,
      logoUrl: null,
      inviteCode: fields.inviteCode ?? newInviteCode(),
      serverVersion: VERSION[fields.age ?? 'new'],
      capabilities: capabilitiesOf(fields.age ?? 'new'),
    };
    world.spaces.set(this.id, this);
  }

  get id(): string {
    return this.record.id;
  }

  has(feature: string): boolean {
    return this.record.capabilities.features.includes(feature);
  }

  now(): string {
    return new Date(this.world.clock.now()).toISOString();
  }

  /** The time of a new message. No two are alike, since pages of messages are cut by time. */
  stamp(): string {
    this.lastStamp = Math.max(this.world.clock.now(), this.lastStamp + 1);
    return new Date(this.lastStamp).toISOString();
  }

  seat(personId: string, member: Member): void {
    this.members.set(member.id, member);
    this.memberOf.set(personId, member.id);
  }

  unseat(memberId: string): void {
    this.members.delete(memberId);
    this.memberOf.delete(this.personOf(memberId) ?? '');
  }

  memberFor(personId: string): Member | undefined {
    const id = this.memberOf.get(personId);
    return id === undefined ? undefined : this.members.get(id);
  }

  personOf(memberId: string): string | undefined {
    for (const [personId, id] of this.memberOf) if (id === memberId) return personId;
    return undefined;
  }

  byHandle(handle: string): Member | undefined {
    const wanted = handle.toLowerCase();
    return [...this.members.values()].find((member) => member.handle === wanted);
  }

  /** Sends an event to the members given, or to everybody. */
  push(event: WorkspaceEvent, to?: Iterable<string>): void {
    this.world.sockets.send(this.id, event, to);
  }
}

/**
 * State that a subsystem keeps about each workspace. It comes into being when it is first read and goes
 * with its workspace, so that a reset needs no help:
 * `const tasksOf = perSpace(() => ({ tasks: new Map<string, Todo>() }));`
 */
export function perSpace<T>(create: (space: Space) => T): (space: Space) => T {
  const states = new WeakMap<Space, { value: T }>();
  return (space) => {
    const known = states.get(space) ?? { value: create(space) };
    states.set(space, known);
    return known.value;
  };
}
