import type { Planning, PlanningContext, PlanRemark, Todo } from '#/core/records/work';

const GIVEN: readonly [
  flag: keyof PlanningContext,
  words: string,
  there?: (task: Pick<Todo, 'source' | 'projectId'>) => unknown,
][] = [
  ['thread', 'the thread it came from', ({ source }) => source],
  ['subtasks', 'its sub-tasks and linked tasks'],
  ['activity', 'its activity and comments'],
  ['knowledge', "its project's knowledge", ({ projectId }) => projectId],
  ['repository', "its project's repository, to read only", ({ projectId }) => projectId],
];

/** What the planners knew of the task. */
export function givenLine(context: PlanningContext, task: Pick<Todo, 'source' | 'projectId'>): string {
  const given = GIVEN.filter(([flag, , there]) => context[flag] && (!there || there(task)));
  const rest = given.map(([, words]) => words).join('; ');
  return `They were given the task itself${rest ? `, and: ${rest}` : ' and nothing else'}.`;
}

const END_REASONS: Partial<Record<string, string>> = {
  rounds: 'They used every round without all agreeing.',
  time: 'They ran out of time.',
  stalled: 'A round passed with nothing new.',
  question: 'They need an answer only a person has.',
};

export function endLine({ endReason }: Pick<Planning, 'endReason'>): string {
  return END_REASONS[endReason ?? ''] ?? 'Planning stopped without a plan.';
}

/** What the planners agreed on, unless that only repeats why they stopped. */
export function agreedWords({ endReason, stuck }: Pick<Planning, 'endReason' | 'stuck'>): string | undefined {
  const agreed = stuck?.agreed;
  return agreed && END_REASONS[endReason ?? '']?.startsWith(agreed.slice(0, 12)) ? undefined : agreed;
}

const TURN = /^@\S+ Round \d+ of \d+: your turn\.$/;

/** What the planners said to each other, without the prompts that gave them their turns. */
export function spoken(exchange: readonly PlanRemark[]): PlanRemark[] {
  return exchange.filter(({ body }) => !TURN.test(body.trim()));
}

export function minutesLeft(deadline: string, now: Date): number {
  return Math.max(0, Math.ceil((Date.parse(deadline) - now.getTime()) / 60_000));
}

/** The places of the steps to carry out. Undefined when no step was taken out. */
export function keptSteps(steps: readonly string[], dropped: ReadonlySet<number>): number[] | undefined {
  return dropped.size > 0 ? [...steps.keys()].filter((place) => !dropped.has(place)) : undefined;
}
