import type { PlanItem } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { answerTo, stepsFor } from '../agents/answers';
import { projectsIn } from '../projects/projects';
import { perSpace, type Space } from '../state/space';
import { partsOf, type Task } from './tasks';

/** What an agent comes back with. A result that is other than it should be is for people to look at. */
export type Outcome =
  | { kind: 'result'; summary: string; changedFiles?: string[]; isOther?: true }
  | { kind: 'question'; blocker: string; needs: string }
  | { kind: 'plan'; note: string; items: PlanItem[] };

export interface Errand {
  steps: string[];
  outcome: Outcome;
}

/** What the agents know to do about certain tasks. The first whose title fits counts. */
export const errandsOf = perSpace((): (Errand & { about: RegExp })[] => []);

interface Request {
  agent: Member;
  instructions: string;
  /** Whether it had the task before: then these are answers or wishes. */
  isAgain: boolean;
}

export function errandFor(space: Space, task: Task, { agent, instructions, isAgain }: Request): Errand {
  const { title, notes, acceptance, planning } = task.record;
  // Whoever carries out an approved plan needs neither another plan nor more answers.
  const isPlanned = planning?.state === 'approved';
  const known = errandsOf(space).find(
    ({ about, outcome }) => about.test(title) && (outcome.kind === 'result' || !isPlanned),
  );
  const steps = known?.steps ?? ['Thinking: about what it takes', 'Reading the task'];
  if (isAgain) {
    const heard = instructions.replace(/\s+/g, ' ');
    const summary = `I went over “${title}” once more with what you wrote: “${heard}”`;
    return { steps, outcome: { kind: 'result', summary, changedFiles: filesFor(space, task, agent) } };
  }
  if (/^plan first\b/i.test(instructions)) return { steps, outcome: planFor(task, agent) };
  if (known) return known;
  const isWhole = !task.record.parentId && partsOf(space, task.record.id).length === 0;
  const listed = isWhole && !isPlanned ? listIn(notes) : [];
  if (listed.length > 1) {
    const items = listed.map((item) => ({ title: item, agentId: agent.id }));
    return {
      steps,
      outcome: { kind: 'plan', note: 'Your notes hold several things. I would do each by itself.', items },
    };
  }
  const said = [title, notes, acceptance ?? '', instructions].join(' ').trim();
  if (said.split(/\s+/).length < 3) {
    const blocker = `“${title}” can mean many things.`;
    return { steps, outcome: { kind: 'question', blocker, needs: 'What should there be in the end?' } };
  }
  const changedFiles = filesFor(space, task, agent);
  const summary = changedFiles
    ? `“${title}” is done. The change is small, its checks are green, and nothing else had to move.`
    : answerTo(space, agent, title);
  return {
    steps: changedFiles ? steps : stepsFor(space, agent, title),
    outcome: { kind: 'result', summary, changedFiles },
  };
}

/** The words in which an agent tells of it in a conversation. */
export function toldAs(outcome: Outcome): string {
  if (outcome.kind === 'result') return outcome.summary;
  if (outcome.kind === 'question') return `${outcome.blocker} ${outcome.needs}`;
  return [outcome.note, '', ...outcome.items.map(({ title }, i) => `${i + 1}. ${title}`)].join('\n');
}

function planFor({ record }: Task, agent: Member): Outcome {
  const listed = listIn(record.notes);
  const steps =
    listed.length > 1
      ? listed
      : ['See how it is done today', 'Make the smallest version', 'Try it with somebody'];
  return {
    kind: 'plan',
    note: `This is how I would go about “${record.title}”. Nothing has changed yet.`,
    items: steps.map((title) => ({ title, agentId: agent.id })),
  };
}

const listIn = (notes: string) =>
  notes.split('\n').flatMap((line) => /^\s*(?:[-*]|\d+\.)\s+(?:\[.\]\s*)?(.+)$/.exec(line)?.[1] ?? []);

/** Agents that write code change files where the task's project has a repository. */
function filesFor(space: Space, { record }: Task, { agent }: Member): string[] | undefined {
  const [repository] = projectsIn(space).get(record.projectId ?? '')?.repositories ?? [];
  if (!repository || agent?.accessLevel !== 'edit') return undefined;
  const name =
    record.title
      .toLowerCase()
      .match(/[a-z]{4,}/g)
      ?.at(-1) ?? 'change';
  return [`src/${name}.ts`, `src/${name}.test.ts`];
}
