/*
 * Fills an empty space with what two agents know and may do: facts, added command rules and grants
 * written in plain words. Each list is stored whole under its agent's id, so a later set for the
 * same agent would replace it rather than add to it. Past moments come from momentOf and future
 * ones from plain 24-hour steps, both counted from the space's clock, so the data keeps its age
 * whenever the seed runs.
 */
import { addedRules } from '../agents/agentRoutes';
import { grantsOf } from '../agents/grants';
import { factsOf } from '../agents/memory';
import type { Space } from '../state/space';
import { momentOf } from './talkScript';

const SHARED = { scope: 'workspace' } as const;

/** What agents keep in mind, and what their owners told them. */
export function seedMemory(space: Space): void {
  const { clock } = space.world;
  const at = (day: number, time = '11:00') => momentOf(clock.now(), day, time);
  const inDays = (days: number) => new Date(clock.now() + days * 24 * 3600_000).toISOString();
  // Builds a fact that is private to its owner, never changed and never expiring, unless more says
  // otherwise. The spread comes last so that it can override any of these defaults, as SHARED does
  // with the scope.
  const fact = (id: string, content: string, day: number, more: object = {}) => ({
    id: `fact_${id}`,
    content,
    createdAt: at(day),
    updatedAt: null,
    expiresAt: null,
    scope: 'owner' as const,
    ...more,
  });
  // Ties a fact to one room and one member; both must be ids that the rest of the seed uses.
  const forAna = (roomId: string) => ({ scope: 'conversation', roomId, forMemberId: 'member_ana' });
  // The creation days rise from 1 to 44, so the newest fact comes first. The fact about the pier
  // ends twelve days ahead, while the one about the beta group expired two workdays ago, so both
  // sides of an expiry are present.
  factsOf(space).set('agent_scout', [
    fact('bicycles', 'Cleo’s friendly bicycle mark won. The serious one is in the archive.', 1, SHARED),
    fact(
      'summaries',
      'In the support room Ana wants summaries with the worst letter first.',
      3,
      forAna('room_support'),
    ),
    fact('storm', 'The night boat to Gull Rock is off until the pier is mended.', 5, {
      ...SHARED,
      expiresAt: inDays(12),
    }),
    fact('stop', 'The team says “stop” in lists and “quay” on maps.', 9, SHARED),
    fact('releases', 'Release news go to #release-3 first, then to #general.', 11, {
      ...forAna('room_release'),
    }),
    fact('tables', 'Ana prefers a table of at most five rows.', 14, { updatedAt: at(8, '16:20') }),
    fact('captain', 'Gull Rock’s captain is called Ragna.', 16, SHARED),
    fact('lines', 'Tidetable works with ten ferry lines. Outer Isles may become the eleventh.', 19, SHARED),
    fact('sources', 'A letter from a passenger is quoted without the name.', 22, SHARED),
    fact('offline', 'Offline tickets are called “pocket tickets” in nothing that passengers read.', 27, {
      scope: 'project',
    }),
    fact('mornings', 'Ana reads long answers before nine and short ones after.', 31),
    fact('beta', 'The beta group has 140 people in four harbours.', 36, { ...SHARED, expiresAt: at(2) }),
    fact('prices', 'Saltholm’s summer prices end in September.', 40, { needsReview: true }),
    fact('translations', 'Inês checks everything Portuguese before it goes out.', 44, { needsReview: true }),
  ]);
  factsOf(space).set('agent_mason', [
    fact('utc', 'Times are stored and sent in UTC; only phones turn them into local time.', 14, SHARED),
    fact('migrations', 'Ben writes migrations himself.', 30, SHARED),
  ]);
  addedRules(space).set('agent_mason', [
    { id: 'rule_lint', rule: 'Bash(npm run lint:*)', source: 'manual' },
    { id: 'rule_build', rule: 'Bash(npm run build:*)', source: 'approval' },
  ]);
  grantsOf(space).set('agent_mason', [
    {
      id: 'grant_branches',
      text: 'You may push to branches that begin with mason/.',
      expiresAt: null,
      createdBy: 'member_ben',
    },
  ]);
  // Moves a moment to 23:59:59 of its day in the server's local time. setHours returns a number of
  // milliseconds, which is why a second Date is made before formatting. The grant for the figures
  // thus ends ten days from now, and the one for the survey ended six workdays ago.
  const untilTheEndOf = (moment: string) => new Date(new Date(moment).setHours(23, 59, 59, 0)).toISOString();
  grantsOf(space).set('agent_scout', [
    {
      id: 'grant_letters',
      text: 'You may draft answers to passengers. A person sends them.',
      expiresAt: null,
      createdBy: 'member_ana',
    },
    {
      id: 'grant_figures',
      text: 'You may share the figures of the release week with the ferry lines.',
      expiresAt: untilTheEndOf(inDays(10)),
      createdBy: 'member_ana',
    },
    {
      id: 'grant_survey',
      text: 'You may write to the beta group about the survey.',
      expiresAt: untilTheEndOf(at(6)),
      createdBy: 'member_ana',
    },
  ]);
}
