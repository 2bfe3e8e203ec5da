/*
 * Gives agents their tool servers and tool choices, leaves one agent without an owner, opens two
 * transfers and builds a history of published versions. The history is made by really changing the
 * live agent, publishing it and changing it back, so seedVersions must put everything back when it
 * is done. Its result then serves as the source of a copied agent.
 */
import type { ToolChoice } from '#/core/records/agentSetup';
import type { AgentInfo } from '#/core/records/agents';
import { agentIn } from '../agents/agentRoutes';
import { serversOf, toolsOf } from '../agents/tools';
import { transfersIn } from '../agents/transfers';
import { publish, versionsOf } from '../agents/versions';
import type { Space } from '../state/space';
import { momentOf } from './talkScript';

/** How agents came to be what they are: their tools, their versions, and the hands they pass through. */
export function seedAgentSetups(space: Space): void {
  const at = (day: number, time = '10:00') => momentOf(space.world.clock.now(), day, time);
  serversOf(space).set('agent_scout', [
    {
      id: 'server_letters',
      name: 'letters',
      transport: 'stdio',
      command: 'node ~/letters/serve.js',
      enabled: true,
    },
    {
      id: 'server_tides',
      name: 'tides',
      transport: 'http',
      url: 'https://tides.example/tools',
      enabled: false,
    },
  ]);
  toolsOf(space).set('agent_scout', {
    create_task: { enabled: false },
    view_page: { note: 'Look at a ferry line’s own page before you quote its prices.' },
  });

  // This is the stored agent itself, not a copy, so the assignment below changes it in place. It
  // has needed an owner for exactly as long as it has been paused.
  const quill = agentIn(space, 'agent_quill').agent;
  Object.assign(quill, { needsOwnerSince: at(18), pausedAt: at(18) });
  const offers = [
    { id: 'transfer_pilot', agentId: 'agent_pilot', from: 'jonas', to: 'ana', day: 1 },
    { id: 'transfer_ledger', agentId: 'agent_ledger', from: 'ana', to: 'luca', day: 3 },
  ];
  // The short handles become member ids here: jonas turns into member_jonas. Each transfer is
  // stored under the same id that it carries.
  for (const { id, agentId, from, to, day } of offers) {
    const [fromMemberId, toMemberId] = [`member_${from}`, `member_${to}`];
    transfersIn(space).set(id, {
      id,
      agentId,
      fromMemberId,
      toKind: 'member',
      toMemberId,
      createdAt: at(day),
    });
  }
  // seedVersions takes the tools it finds as today's, so it sees the choices set above for
  // agent_scout and puts them back at the end.
  seedVersions(space, at);
}

/**
 * One published state of an agent, told as its differences from today and not from the stage
 * before.
 */
interface Stage {
  summary: string;
  day: number;
  by: string;
  /** What was otherwise then. */
  info?: Partial<AgentInfo>;
  /**
   * Left out, the stage has today's tools; an empty object means that no tool had a choice of its
   * own.
   */
  tools?: Record<string, ToolChoice>;
  evaluation?: { passed: number; total: number; override?: string };
}

/**
 * Stages run from oldest to newest, because they are published in this order. For agent_scout that
 * is 48, 26 and then 7 workdays ago.
 */
const STAGES: Record<string, Stage[]> = {
  agent_scout: [
    {
      summary: 'First version',
      day: 48,
      by: 'ana',
      info: { model: '', instructions: 'Research questions for the team.' },
      tools: {},
    },
    {
      summary: 'Cites its sources, and answers faster',
      day: 26,
      by: 'ana',
      info: { instructions: 'Research questions for the team. Cite sources with links.' },
      tools: {},
      evaluation: { passed: 11, total: 12 },
    },
    {
      summary: 'Tables in place of long answers',
      day: 7,
      by: 'ana',
      tools: {},
      evaluation: { passed: 9, total: 12, override: 'The three that failed ask for long answers.' },
    },
  ],
  agent_mason: [
    {
      summary: 'Reads code and explains it',
      day: 41,
      by: 'ben',
      info: { template: 'researcher', accessLevel: 'read_only', commandGroups: ['git-read', 'gh-read'] },
    },
    { summary: 'Makes changes of its own', day: 20, by: 'ben', info: { model: 'opus' } },
    { summary: 'Quicker, and as careful', day: 4, by: 'ben' },
  ],
};

/** Publishes each agent as it was, one stage after the other, and leaves it as it is. */
function seedVersions(space: Space, at: (day: number) => string): void {
  for (const [agentId, stages] of Object.entries(STAGES)) {
    const agent = agentIn(space, agentId);
    // The spread copies the agent's fields before the loop writes over them. Without the copy,
    // today would change along with the agent and nothing could be restored.
    const [today, tools] = [{ ...agent.agent }, toolsOf(space).get(agentId) ?? {}];
    for (const { summary, day, by, info, tools: then = tools, evaluation = null } of stages) {
      // Today's fields go on first, which takes back what the previous stage changed. So
      // agent_mason's read_only access of the first stage doesn't leak into the second, which only
      // differs in its model.
      Object.assign(agent.agent, today, info);
      toolsOf(space).set(agentId, then);
      publish(space, agent, { summary, evaluation, publishedBy: `member_${by}`, publishedAt: at(day) });
    }
    // The copy of today was taken before anything was published, so restoring it alone would bring
    // back an old configVersion. The current one is read first and laid on top.
    const { configVersion } = agent.agent;
    Object.assign(agent.agent, today, { configVersion });
    toolsOf(space).set(agentId, tools);
  }
  agentIn(space, 'agent_mason').agent.configShared = true;
  // The list is read as newest first. With fewer than two versions there is nothing older to copy
  // from, and agent_pebble stays as it was.
  const [newest, older] = versionsOf(space).get('agent_mason') ?? [];
  if (!newest || !older) return;
  const { instructions, abilities, model } = older.config;
  const { version, id: versionId } = older;
  const copiedFrom = { agentId: 'agent_mason', version, versionId, latestVersion: newest.version };
  // agent_pebble gets the settings of the version before the newest, so its copiedFrom names a
  // version that differs from latestVersion. The abilities and the model are spread, so their
  // fields land directly on the agent.
  Object.assign(agentIn(space, 'agent_pebble').agent, { instructions, ...abilities, ...model, copiedFrom });
}
