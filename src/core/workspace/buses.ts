import { createBus } from '#/core/bus';
import type { AcceptedEvent, AppEvent, BlockAnswerEvent, WorkspaceEvent } from '#/core/records/events';

/*
 * How what the server pushes reaches the features: each subscribes to a bus instead of to the socket, and
 * starts server calls without waiting for them.
 */

const workspaceEvents = createBus<WorkspaceEvent>();
const acceptedEvents = createBus<AcceptedEvent>();
const appEvents = createBus<AppEvent>();
const answers = createBus<BlockAnswerEvent>();
const connections = createBus();

/** Every ordinary event, right after the workspace's state has taken it in. */
export const onWorkspaceEvent = workspaceEvents.subscribe;
export const emitWorkspaceEvent = workspaceEvents.emitShielded;

/** The events that a server sends only to clients that say they take them. */
export const ACCEPTED_EVENTS = [
  'knowledge.changed',
  'project.changed',
  'conversation.typing',
  'message_action.answer',
] as const satisfies AcceptedEvent['type'][];

export function isAcceptedEvent(event: { type: string }): event is AcceptedEvent {
  return (ACCEPTED_EVENTS as readonly string[]).includes(event.type);
}

export const onAcceptedEvent = acceptedEvents.subscribe;
export const emitAcceptedEvent = acceptedEvents.emitShielded;

/** What happens to the workspace's own apps and to their data. */
export const onAppEvent = appEvents.subscribe;
export const emitAppEvent = appEvents.emitShielded;

/** Late results of actions on interactive messages. */
export const blockAnswers: { subscribe: typeof answers.subscribe; emit: typeof answers.emit } = answers;

/** Events come in from now on. Whatever was loaded before may have missed some. */
export const onConnected = connections.subscribe;
export const emitConnected = connections.emitShielded;
