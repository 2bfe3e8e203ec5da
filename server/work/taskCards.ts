/*
 * Keeps the task cards inside messages up to date. Posting a message writes the state of its cards
 * and files the message under each task's id; a change to a task or its run then finds the
 * messages there and writes the cards anew. A message is announced only if its state came out
 * different. The index must lose a message when it is removed, or later changes would still
 * refresh it.
 */
import type { Block, TaskCardRecord } from '#/core/records/blocks';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import type { TodoAgent } from '#/core/records/work';
import { onRunChanged } from '../agents/runs';
import { changed, onPosted, onRemoved } from '../messages/posting';
import { perSpace, type Space } from '../state/space';
import { onTaskChanged, type SharedTask, STAGE_NAMES, seersOf, type Task, tasksIn } from './tasks';

/** The messages that show a task, by its id. */
const messagesWith = perSpace(() => new Map<string, Set<MessageRecord>>());

/** Keeps the tasks in messages as they are on everybody's lists. */
export function taskCards(): void {
  onPosted((space, _, message) => {
    if (showTasks(space, message)) changed(space, message);
  });
  onRemoved((space, message) => {
    for (const { id } of tasksAmong(message.blocks ?? [])) messagesWith(space).get(id)?.delete(message);
  });
  onTaskChanged(refresh);
  onRunChanged((space, run) => {
    // A run doesn't name its task here, so all tasks of the workspace are searched for the one
    // that holds this very object.
    for (const task of tasksIn(space).values()) if (task.record.agent?.run === run) refresh(space, task);
  });
}

function refresh(space: Space, { record }: Task): void {
  for (const message of messagesWith(space).get(record.id) ?? []) {
    // Kept as text, since showTasks replaces blockState and only the contents tell whether a
    // reader would notice.
    const before = JSON.stringify(message.blockState);
    showTasks(space, message);
    // Most steps of a run change nothing that a card shows.
    if (JSON.stringify(message.blockState) !== before) changed(space, message);
  }
}

/** Writes into a message how the tasks in it stand. Answers whether there are any. */
export function showTasks(space: Space, message: MessageRecord): boolean {
  const shown = tasksAmong(message.blocks ?? []);
  for (const { id, blockId } of shown) {
    const messages = messagesWith(space).get(id) ?? new Set();
    messagesWith(space).set(id, messages.add(message));
    const task = tasksIn(space).get(id);
    // Whatever else the block holds in its state stays. A task that is gone leaves the card
    // undefined.
    const state = { ...message.blockState?.[blockId], task: task && cardOf(space, task, message.roomId) };
    message.blockState = { ...message.blockState, [blockId]: state };
  }
  return shown.length > 0;
}

/**
 * A block without its own id is named by its place: the second block is "b1", the first one inside
 * it, if it is a details block, "b1.0", and the third one in the second column of a columns block
 * "b1.1.2". These names are the keys of blockState.
 */
function tasksAmong(blocks: Block[], place = (i: number) => `b${i}`): { id: string; blockId: string }[] {
  return blocks.flatMap((block, i) => {
    const blockId = block.block_id ?? place(i);
    if (block.type === 'task') return { id: block.id, blockId };
    if (block.type === 'details') return tasksAmong(block.blocks, (n) => `${blockId}.${n}`);
    if (block.type !== 'columns') return [];
    return block.columns.flatMap((column, c) => tasksAmong(column.blocks, (n) => `${blockId}.${c}.${n}`));
  });
}

/** Everybody in the conversation reads the same card: it names only what all of them may see. */
function cardOf(space: Space, task: Task, roomId: string): TaskCardRecord {
  const { title, stage, assigneeIds, ownerId, agent, blocked } = task.record;
  const seers = seersOf(space, task);
  const people = space.conversations.get(roomId)?.record.memberIds ?? [];
  if (!people.every((id) => seers.has(id))) {
    return { private: true, title: '', status: '', stage: 'todo' };
  }
  // Only a run that waits for approval puts its id on the card, together with the button to
  // approve it.
  const waits = agent?.run?.status === 'approval';
  return {
    title,
    stage,
    status: STAGE_NAMES[stage],
    assigneeIds,
    ownerId,
    agentId: agent?.memberId,
    agentState: agent && agentState(agent),
    needs: stage === 'blocked' ? (blocked?.needs ?? agent?.needs) : null,
    button: waits ? 'approve' : nextStep(task.record),
    runId: waits ? agent.run?.id : null,
  };
}

/**
 * Review wins over an agent that is blocked. An agent's block asks for an answer even when the
 * task's stage isn't "blocked".
 */
function nextStep({ stage, agent }: SharedTask): TaskCardRecord['button'] {
  if (stage === 'review') return 'review';
  return stage === 'blocked' || agent?.state === 'blocked' ? 'answer' : 'open';
}

const OF_RUN: Partial<Record<Run['status'], string>> = {
  approval: 'awaiting_approval',
  queued: 'queued',
  running: 'working',
  cancelled: 'cancelled',
  interrupted: 'interrupted',
};

/**
 * A working agent is told by its run: "queued" while that is queued, and "working" without a run
 * or with a status that OF_RUN doesn't list. Other states, such as "failed", pass as they are.
 */
function agentState({ state, run }: TodoAgent): string | null {
  if (state === 'working') return (run && OF_RUN[run.status]) ?? 'working';
  if (state === 'review') return 'ready_for_review';
  if (state === 'subtasks') return 'working';
  return state === 'none' ? null : state;
}
