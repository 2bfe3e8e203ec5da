/*
 * Gives four demo tasks whose planning by agents has reached four different points: proposed,
 * escalated, still going on, and approved with work under way. The caller passes in `on`, which
 * turns a number of days and an optional hour into a date. Other times are written as a day with a
 * clock time or an offset such as '-30m', so the tasks move along with the moment of seeding.
 * `planning` fills in what the four have in common. Ids of agents, members and projects are plain
 * strings here and have to match records made elsewhere.
 */
import type { Planning } from '#/core/records/work';
import type { Day, TaskSeed } from './taskSeeds';

/**
 * None of the four tasks passes a `context` of its own, so all of them point to this one object. A
 * task that should differ needs its own `context` in the call to `planning`; a change here reaches
 * all four.
 */
const GIVEN = { thread: false, subtasks: true, activity: true, knowledge: true, repository: true };

/**
 * The four picked fields are required because no default would make sense for them: who plans,
 * under which id, in what state and until when. Everything else may be left out. The return type
 * keeps the defaults complete: if Planning gains another required field, this stops compiling
 * until a default is added below or the field joins the picked ones.
 */
function planning(
  fields: Pick<Planning, 'id' | 'state' | 'agentIds' | 'deadlineAt'> & Partial<Planning>,
): Planning {
  // The defaults stand before the spread, so a field that is passed in wins. 'group-tickets'
  // passes no round and gets 2 of 3 with nobody's turn; 'winter-timetable' passes round 1 and
  // 'agent_scout' as the one to speak; 'refund-words' passes 3, which equals the limit and fits
  // its end reason 'rounds'. With the spread first, all of them would fall back to round 2 and
  // lose their plans.
  return { round: 2, roundsLimit: 3, turnAgentId: null, plan: null, context: GIVEN, ...fields };
}

/** What several agents plan together, or have planned. */
export const plannedTasks = (on: Day): TaskSeed[] => [
  {
    id: 'group-tickets',
    project: 'release',
    title: 'Group tickets for school classes',
    notes: 'One code for the teacher, and the captain counts heads.',
    owner: 'ana',
    doers: 'ana',
    made: [1, '10:00'],
    dueAt: on(10),
    allDay: true,
    planning: planning({
      id: 'planning_group-tickets',
      state: 'proposed',
      agentIds: ['agent_mason', 'agent_proof'],
      deadlineAt: on(0, 18),
      proposedBy: 'agent_mason',
      plan: {
        approach:
          'A group is one ticket with a number of seats, so that everything that knows tickets knows it too.',
        steps: [
          'Add a number of seats to tickets',
          'Let the scanner show that number large',
          'Sell groups of 10 and more on the web',
          'Refund single seats of a group',
        ],
        differed: 'Proof would leave refunds of single seats for later.',
        risks: 'Old scanners read a group as one passenger.',
        questions: 'Do teachers travel free?',
        suggestedAgentId: 'agent_mason',
      },
    }),
    papers: {
      planExchange: [
        { id: 'remark_group-1', authorId: 'agent_proof', body: '@mason Round 1 of 3: your turn.' },
        {
          id: 'remark_group-2',
          authorId: 'agent_mason',
          body: 'One ticket with a number of seats. Thirty tickets would mean thirty codes for one teacher.',
        },
        {
          id: 'remark_group-3',
          authorId: 'agent_proof',
          body: 'Agreed, if old scanners are looked at **first**. I would leave refunds of single seats for later.',
        },
      ],
    },
    since: [
      [1, '10:05', 'ana planning'],
      [1, '10:30', 'mason plan_ready'],
    ],
  },
  {
    id: 'refund-words',
    project: 'help',
    title: 'Fewer refunds for the wrong day',
    notes: '94 of last month’s 212 refunds: “Today” and “Tomorrow” look alike.',
    owner: 'greta',
    doers: 'ana greta',
    made: [2, '11:00'],
    planning: planning({
      id: 'planning_refund-words',
      state: 'escalated',
      round: 3,
      agentIds: ['agent_scout', 'agent_proof'],
      deadlineAt: on(-1, 12),
      endReason: 'rounds',
      stuck: {
        agreed: 'The two days have to look different before somebody pays.',
        options: [
          {
            title: 'Write the date beside the word',
            means: '“Tomorrow, Friday 12” everywhere. Small, and done in a day.',
            backers: ['agent_scout'],
          },
          {
            title: 'Ask once more before paying',
            means: 'One more press for everybody, also for those who were right.',
            backers: ['agent_proof'],
          },
        ],
      },
    }),
    papers: {
      planExchange: [
        {
          id: 'remark_refund-1',
          authorId: 'agent_scout',
          body: 'The date beside the word. Nobody has to press more.',
        },
        {
          id: 'remark_refund-2',
          authorId: 'agent_proof',
          body: 'People don’t read dates. A question stops them.',
        },
      ],
    },
    since: [
      [2, '11:05', 'greta planning'],
      [2, '11:50', 'scout plan_escalated'],
    ],
  },
  {
    id: 'winter-timetable',
    project: 'release',
    title: 'Bring in the winter timetables',
    owner: 'ben',
    doers: 'ana',
    made: [0, '-1h'],
    startAt: on(6, 0),
    dueAt: on(13),
    allDay: true,
    planning: planning({
      id: 'planning_winter-timetable',
      state: 'planning',
      round: 1,
      agentIds: ['agent_mason', 'agent_scout', 'agent_proof'],
      turnAgentId: 'agent_scout',
      deadlineAt: on(1, 9),
    }),
    papers: {
      planExchange: [
        {
          id: 'remark_winter-1',
          authorId: 'agent_mason',
          body: 'All lines send a table. Five of them send it as a photo.',
        },
      ],
    },
    since: [[0, '-30m', 'ben planning']],
  },
  {
    id: 'receipts',
    project: 'release',
    title: 'Receipts that load without the map',
    owner: 'ben',
    doers: 'ben',
    made: [5, '10:00'],
    stage: 'doing',
    planning: planning({
      id: 'planning_receipts',
      state: 'approved',
      agentIds: ['agent_mason', 'agent_proof'],
      deadlineAt: on(-4, 12),
      plan: { approach: 'The map comes last, and only when somebody scrolls to it.', steps: [] },
      steps: [
        { title: 'Load the map when it comes into view', done: true },
        { title: 'Leave it out of printed receipts', done: false },
        { title: 'Measure again on the oldest phone', done: false },
      ],
      approvedBy: 'member_ben',
      chosenAgentId: 'agent_mason',
    }),
    agent: { memberId: 'agent_mason', state: 'working', handedBy: 'member_ben', finish: 'review' },
    since: [
      [4, '12:00', 'ben plan_approved'],
      [4, '12:01', 'ben handoff Mason'],
    ],
  },
];
