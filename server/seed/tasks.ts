/*
 * Fills a space with its demo tasks. The rowing space gets the short club list and nothing more;
 * any other space gets projects, errands, the team's tasks and those of the projects, all dated
 * from one reading of the world's clock. The seeds are plain data that go through addTask, and
 * join then ties two of the tasks to agent runs. Members and runs have to be in the space before
 * that, since join looks them up and throws when one is lacking.
 */
import { answerTo } from '../agents/answers';
import { questionOf, workOf } from '../agents/runs';
import type { Space } from '../state/space';
import { followAnswer } from '../work/handingOver';
import { errandsOf } from '../work/outcomes';
import { planOnceSeen } from '../work/planning';
import { tasksIn } from '../work/tasks';
import { ERRANDS } from './errands';
import { seedProjects } from './projects';
import { projectTasks } from './projectTasks';
import { addTask, type Day, dayFrom, type TaskSeed } from './taskSeeds';

/**
 * Dates are asked of the function on, so they move with the clock. owner and doers are bare
 * handles, several doers parted by spaces, while blocked and agent take whole member ids such as
 * member_hugo. A seed's id is bare too: norvik-sales is looked up later as task_norvik-sales, so
 * renaming it here means renaming it in ASKED.
 */
const team = (on: Day): TaskSeed[] => [
  {
    id: 'bicycle',
    title: 'Tell Cleo which bicycle: the friendly one',
    owner: 'ana',
    made: [0, '-1h10'],
    message: 'which-bicycle',
    dueAt: on(0, 17),
  },
  {
    id: 'school-class',
    title: 'Show the school class from Norvik around',
    notes: 'Eleven years old, **many suggestions**. Kemi writes them all down.',
    owner: 'greta',
    doers: 'ana kemi',
    made: [0, '-40m'],
    message: 'school-class',
    dueAt: on(9),
    allDay: true,
    parts: ['x Find a morning without releases', 'Borrow a captain’s hat from Mira', 'Soup for twenty'],
  },
  {
    id: 'speech',
    title: 'Speech for Friday: short',
    notes: 'Thank the captain of Gull Rock.',
    owner: 'ana',
    made: [1, '19:03'],
    dueAt: on(2),
    allDay: true,
  },
  {
    id: 'night-shift',
    title: 'Ask Luca about somebody for nights',
    owner: 'ana',
    made: [6, '08:13'],
    labels: ['after outer isles'],
  },
  {
    id: 'expenses',
    title: 'Hand in the boat tickets',
    owner: 'ana',
    made: [40, '09:45'],
    dueAt: on(-1),
    allDay: true,
    recurrence: { freq: 'monthly' },
  },
  {
    id: 'cake',
    title: 'Order the cake',
    notes: 'Lemon.',
    owner: 'ana',
    made: [13, '16:16'],
    status: 'done',
    stage: 'done',
    completedAt: on(0, '-6h10'),
  },
  {
    id: 'web-bicycle',
    title: 'Show bicycles in the web timetable',
    owner: 'hugo',
    project: 'release',
    made: [0, '-1h02'],
    stage: 'blocked',
    blocked: {
      needs: 'Which mark is it, the friendly one or the serious one?',
      byMemberId: 'member_hugo',
      onMemberId: 'member_ana',
      at: on(0, '-55m'),
    },
  },
  {
    id: 'paper-tickets',
    title: 'Find out which ferry lines sell paper tickets only',
    owner: 'ana',
    made: [2, '09:15'],
    stage: 'review',
    agent: {
      memberId: 'agent_scout',
      state: 'review',
      handedBy: 'member_ana',
      report: 'chat',
      finish: 'review',
      summary:
        'None of our ten lines. Norvik and Gull Rock sell paper **beside** the phone, Outer Isles nothing else.',
    },
  },
  {
    id: 'norvik-sales',
    title: 'How Norvik’s tickets sold since the release',
    owner: 'luca',
    doers: 'ana',
    made: [0, '-1h15'],
    message: 'norvik-sales',
    stage: 'doing',
    agent: { memberId: 'agent_ledger', state: 'working', handedBy: 'member_luca', finish: 'review' },
  },
  {
    id: 'pier',
    title: 'Say “stop” in place of “pier” in the refund letter',
    notes: 'The help page on dogs says “pier” too.',
    owner: 'ana',
    made: [1, '10:20'],
    suggestion: 'pending',
    suggestedBy: 'agent_scout',
  },
  {
    id: 'stale-timetable',
    title: 'Keep Norvik’s wifi from serving yesterday’s timetable',
    acceptance: 'A phone on the harbour’s wifi shows today’s boats without pulling down.',
    owner: 'greta',
    doers: 'ben',
    project: 'release',
    made: [0, '-2h59'],
    message: 'stale-timetable',
    priority: 'high',
    stage: 'doing',
    dueAt: on(0, 18),
  },
  {
    id: 'invoice',
    title: 'Draw the twelfth invoice template',
    owner: 'luca',
    made: [0, '-4h30'],
    dueAt: on(5),
    allDay: true,
  },
  {
    id: 'roberto',
    title: 'Water Roberto, play him some jazz',
    owner: 'ines',
    doers: 'hugo',
    made: [5, '10:02'],
    dueAt: on(1, 10),
    recurrence: { freq: 'weekly', weekdays: [1, 4] },
  },
];

/**
 * All that the rowing space gets: no projects and no errands, because seedTasks returns before it
 * sets those up.
 */
const club = (on: Day): TaskSeed[] => [
  { id: 'thermos', title: 'Bring the second thermos', owner: 'ana', made: [2, '19:21'], dueAt: on(0, 20) },
  { id: 'cleats', title: 'Buy two cleats', owner: 'ana', doers: 'jonas', made: [5, '20:20'] },
  {
    id: 'leak',
    title: 'Close the hole behind the seat',
    owner: 'jonas',
    doers: 'ana farid',
    made: [5, '20:16'],
  },
];

/** The tasks that agents are at, and what they were asked for. */
const ASKED = [
  ['norvik-sales', 'norvik-sales'],
  ['receipts', 'receipts-map'],
] as const;

/**
 * Takes whole ids, finds the three records and gives them to followAnswer, together with what
 * answerTo returns for the run's question. The ids are written by hand, so a mistyped one stops
 * the seeding with both ids in the text.
 */
function join(space: Space, taskId: string, runId: string): void {
  const task = tasksIn(space).get(taskId);
  const run = workOf(space).runs.get(runId);
  // This runs before the check below, hence the optional chaining: an unknown run ends in the
  // readable error and not in a TypeError.
  const agent = space.members.get(run?.agentMemberId ?? '');
  if (!task || !run || !agent) throw new Error(`The seed has no ${taskId} with ${runId}.`);
  followAnswer(space, task, run, answerTo(space, agent, questionOf(space, run)));
}

/** What the team has to do. */
export function seedTasks(space: Space): void {
  const on = dayFrom(space.world.clock.now());
  if (space.id === 'ws_rowing') {
    for (const seed of club(on)) addTask(space, seed);
    return;
  }
  seedProjects(space);
  // Adds to the errands that are there, so a second call for the same space would list them twice.
  errandsOf(space).push(...ERRANDS);
  for (const seed of [...team(on), ...projectTasks(on)]) addTask(space, seed);
  planOnceSeen(space);
  // Comes after the tasks are added because join looks them up. The second pair becomes
  // task_receipts with run_receipts-map; that task is not in team, so another step above has to
  // bring it.
  for (const [task, run] of ASKED) join(space, `task_${task}`, `run_${run}`);
}
