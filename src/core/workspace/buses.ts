import { createBus } from '#/core/bus';
import type { AcceptedEvent, AppEvent, BlockAnswerEvent, WorkspaceEvent } from '#/core/records/events';
import { ApiError } from '#/core/server/request';
import { isUnheard } from './retry';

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

const readMarks = createBus();

/** The server has marked something as read, as the phone asked. It needn't tell of that by an event. */
export const onMarkedRead = readMarks.subscribe;
export const emitMarkedRead = readMarks.emitShielded;

/** `unheard`: no answer came, so that even what no event tells of may have changed. */
const doubts = createBus<{ unheard: boolean }>();

/**
 * Something on screen may be out of date. Either a change failed, and the server has made it all the same or
 * somebody else was faster. Or the person may see more or less than before.
 */
export const onDoubt = doubts.subscribe;

export const emitDoubt = () => doubts.emitShielded({ unheard: false });

/**
 * Call this when a change has failed. If the answer was lost, the server may have made the change; if it
 * doesn't find the record or finds it changed, somebody else was faster. Whatever is shown is then loaded
 * again.
 */
export function doubtAfter(failure: unknown): void {
  const unheard = isUnheard(failure);
  const overtaken = failure instanceof ApiError && [404, 409, 410].includes(failure.status);
  if (unheard || overtaken) doubts.emitShielded({ unheard });
}

/** Calls `listener` whenever what was loaded may have changed without an event. */
export function onOutdated(listener: () => void): () => void {
  const stops = [onConnected(listener), onDoubt(() => listener())];
  return () => {
    for (const stop of stops) stop();
  };
}
