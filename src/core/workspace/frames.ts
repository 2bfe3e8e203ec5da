import type { WorkspaceEvent } from '#/core/records/events';

/** The record that these events bring. Without it they would only do harm. */
const BRINGS: Record<string, string> = {
  'message.created': 'message',
  'message.updated': 'message',
  'conversation.updated': 'conversation',
  'run.updated': 'run',
  'member.updated': 'member',
  'gateway.updated': 'gateway',
  'workspace.updated': 'workspace',
  'todo.updated': 'todo',
};

/** One text from the socket as an event, or null when it isn't one. */
export function readFrame(data: unknown): WorkspaceEvent | null {
  const frame = parsed(data);
  if (!isObject(frame) || typeof frame.type !== 'string') return null;
  const brings = BRINGS[frame.type];
  const record = brings && frame[brings];
  if (brings && !(isObject(record) && typeof record.id === 'string')) return null;
  // Counters, previews and notices all read the text. On the phone a failure among them ends the app.
  if (brings === 'message' && typeof (record as { body?: unknown }).body !== 'string') return null;
  return frame as WorkspaceEvent;
}

function parsed(data: unknown): unknown {
  try {
    return JSON.parse(String(data));
  } catch {
    return null;
  }
}

function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}
