import type { TaskEvent, TaskEventKind } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { upperFirst } from '#/core/text/format';

/** Joins an event's detail to its words. Without this function the detail stands below them. */
type Joined = (detail: string) => string;

const after: Joined = (detail) => ` ${detail}`;
const backIn: Joined = (detail) => `: back in ${detail}`;

const WORDS: Readonly<Record<TaskEventKind, readonly [words: string, joined?: Joined]>> = {
  comment: [''],
  progress: ['noted'],
  created: ['made this task'],
  assigned: ['assigned it to', after],
  unassigned: ['unassigned it', (detail) => ` (${detail})`],
  // The detail is what the agent was told. With several lines it stands below.
  handoff: ['handed it to', (detail) => (detail.includes('\n') ? '' : after(detail))],
  send_back: ['sent it back'],
  taken_back: ['took it back'],
  blocked: ['is blocked'],
  completed: ['finished'],
  failed: ["didn't finish"],
  plan: ['proposed sub-tasks'],
  plan_approved: ['approved the plan'],
  plan_discarded: ['discarded the plan'],
  done: ['marked it done'],
  reopened: ['reopened it', backIn],
  recurred: [''],
  suggested: ['suggested this task'],
  moved: ['moved it to', after],
  unblocked: ['unblocked it', backIn],
  subtask: ['added a sub-task', (detail) => `: ${detail}`],
  planning: ['asked agents to plan it'],
  plan_ready: ['brought back a plan'],
  plan_escalated: ['stopped planning without a plan'],
  plan_sent_back: ['sent the plan back'],
  plan_stopped: ['stopped the planning'],
  git: ['', after],
};

/** What happened, to follow the name of who did it, and what is left to show below. */
export function describeEvent(
  event: TaskEvent,
  authorKind: Member['kind'] | undefined,
): { line: string; body: string | null } {
  const [usual, joined] = WORDS[event.kind] ?? [event.kind.replaceAll('_', ' ')];
  const byPerson = authorKind === 'human' || Boolean(event.forId);
  const words = event.kind === 'blocked' && byPerson ? 'marked it blocked' : usual;
  const body = event.body || null;
  const detail = (body && joined?.(body)) || '';
  // Older servers call tasks by their old name.
  const line = `${words}${detail}`.trim().replace(/\bto-do\b/g, 'task');
  return { line: upperFirst(line), body: detail ? null : body };
}
