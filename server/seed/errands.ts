/*
 * Pairs topics with prepared work: a pattern for the words of a task, the steps to show, and an
 * outcome. That outcome is a result, a question with what blocks the work, or a plan whose items
 * each name an agent. The steps are only text; nothing is read or run here. The patterns ignore
 * case and have no g flag, so testing one leaves no position behind for the next test. The last
 * has two alternatives: both "Bicycle in the web" and "Crew page" match it.
 */
import type { Errand } from '../work/outcomes';

/**
 * Some entries use this very array and others spread it into a longer one, so pushing to the steps
 * of one entry could change several.
 */
const READING = ['Thinking: about what it takes', 'Using search_messages (wickloft)'];

/**
 * Covers results that are a summary and nothing else. The entry for the web timetable writes its
 * outcome out because it also has changedFiles.
 */
const result = (summary: string): Errand['outcome'] => ({ kind: 'result', summary });

/** What the agents make of the team's own tasks when they are handed one. */
export const ERRANDS: (Errand & { about: RegExp })[] = [
  {
    about: /speech/i,
    steps: READING,
    outcome: result(
      'Forty seconds, read aloud:\n\n> Three weeks ago a return ticket could vanish at midnight. Today it works on a boat without a signal. Thank you, all of you. And thank you, Captain Ragna, who knew every passenger before our app did.',
    ),
  },
  {
    about: /release notes/i,
    steps: [...READING, 'Reading release-notes-3.0.md'],
    outcome: result(
      'Norwegian, Portuguese and French are ready. I kept the order of the English notes.\n\n- “Mended” is **rettet**, **corrigido** and **corrigé**.\n- “Colour of the day” has no good French word yet: Inês may know one.',
    ),
  },
  {
    about: /dogs/i,
    steps: [...READING, 'Reading the help page on dogs'],
    outcome: result(
      '**Dogs travel free, whatever their size.** They need a lead, and a muzzle only on the Norvik line.\n\nThe old page said this in 240 words.',
    ),
  },
  {
    about: /invoice template/i,
    steps: READING,
    outcome: {
      kind: 'question',
      blocker: 'There are eleven templates already, and two of them look the same to me.',
      needs: 'Which ferry line is the twelfth for?',
    },
  },
  {
    about: /school class/i,
    steps: READING,
    outcome: {
      kind: 'plan',
      note: 'Eleven-year-olds stay curious for about twenty minutes at a time, so I would make **three stops**.',
      items: [
        { title: 'Write to the teacher: when, where, and what to wear', agentId: 'agent_scout' },
        { title: 'List the children’s suggestions of last year', agentId: 'agent_scout' },
        { title: 'Draw up three stops of twenty minutes', agentId: 'agent_scout' },
      ],
    },
  },
  {
    about: /forty letters/i,
    steps: [...READING, 'Reading 26 letters'],
    outcome: result(
      'I drafted an answer to each of the 26 letters that are left. 22 only need your name. **Four are angry** and should come from a person: they are at the top.',
    ),
  },
  {
    about: /bicycles? in the web|crew page/i,
    steps: ['Reading the web timetable', 'Editing src/web/timetable.tsx', 'Running npm test'],
    outcome: {
      kind: 'result',
      summary: 'It is in the web timetable as well now, at every width from 360 points up.',
      changedFiles: ['src/web/timetable.tsx', 'src/harbour/marks.ts'],
    },
  },
];
