/*
 * Publishes numbered snapshots of an agent's setup and puts them back on the agent or on copies
 * made from it. A snapshot is taken by configOf, compared part by part with the newest one, and
 * kept at the front of the agent's list. Applying one goes the other way through setUp, after
 * which missingFor tells what the agent's computer and workspace can't provide. Snapshots are
 * cloned on the way in and on the way out, so a stored version doesn't change with the agent.
 * People outside get the shortened form that shown makes.
 */
import type { ConfigHistory, ConfigVersion, ToolChoice } from '#/core/records/agentSetup';
import type { AgentInfo } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { canManageSettings } from '#/core/workspace/rules';
import { conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { type Agent, agentIn, managed, owned } from './agentRoutes';
import { chooseSkills, skillsOf, toolsOf } from './tools';

/** What an agent is, by the parts that people hear of when they change. */
interface Config {
  /**
   * These field names are what changedSince answers, and stored versions are compared under them,
   * so a renamed field would show up as a change.
   */
  instructions: string;
  abilities: Pick<AgentInfo, 'template' | 'accessLevel' | 'commandGroups' | 'web' | 'permissionMode'>;
  tools: Record<string, ToolChoice>;
  skills: string[];
  model: Pick<AgentInfo, 'runtime' | 'acp' | 'model'>;
}

/**
 * The full setup is kept inside; routes answer with shown, which leaves out the instructions and
 * the tools.
 */
type StoredVersion = Omit<ConfigVersion, 'config'> & { config: Config };

/** Published versions by agent, newest first. */
export const versionsOf = perSpace(() => new Map<string, StoredVersion[]>());

export function versionRoutes(all: Router): void {
  const routes = all.needing('agent-configs');

  routes.member('GET /api/agents/:agentId/config-versions', ({ space, me, params }): ConfigHistory => {
    const agent = agentIn(space, params.agentId);
    if (!agent.agent.configShared && !canManageSettings(agent.agent, me)) {
      throw forbidden(`The versions of ${agent.displayName} aren't shared with you.`);
    }
    const versions = versionsOf(space).get(agent.id) ?? [];
    const [newest] = versions;
    // Before the first version there is nothing to compare with, so nothing is reported as
    // unpublished.
    return { versions: versions.map(shown), unpublished: newest ? changedSince(space, agent, newest) : [] };
  });

  routes.member('POST /api/agents/:agentId/config-versions', ({ space, me, params, fields }) => {
    const agent = managed(space, params.agentId, me);
    const summary = fields.text('summary', 'Say what changed.');
    const override = fields.optionalText('override');
    if (agent.agent.evalGate && !override) {
      throw conflict('Publishing needs a passing evaluation first. It runs on the desktop app.');
    }
    // An override stands in for the evaluation and is recorded with 0 of 0 passed, next to the
    // reason given.
    const evaluation = override ? { passed: 0, total: 0, override } : null;
    const version = publish(space, agent, { summary, publishedBy: me.id, evaluation });
    space.push({ type: 'member.updated', member: agent });
    // publish has just written the new latestVersion onto the copies, so those who see them have
    // to hear of it too.
    for (const copy of copiesOf(space, agent)) space.push({ type: 'member.updated', member: copy });
    return shown(version);
  });

  routes.member('POST /api/agents/:agentId/config-versions/:versionId/apply', ({ space, me, params }) => {
    const agent = owned(space, params.agentId, me);
    const { copiedFrom } = agent.agent;
    const own = versionsOf(space)
      .get(agent.id)
      ?.find(({ id }) => id === params.versionId);
    const source = space.members.get(copiedFrom?.agentId ?? '')?.agent;
    // The versions of the agent this one was copied from are open only while that agent shares
    // them or this member may manage it. Having made a copy once isn't enough.
    const open =
      source && (source.configShared || canManageSettings(source, me)) ? copiedFrom?.agentId : null;
    const copied = versionsOf(space)
      .get(open ?? '')
      ?.find(({ id }) => id === params.versionId);
    const version = found(own ?? copied, "That version isn't there any more.");
    setUp(space, agent, version.config);
    // Applying an own version moves only the marker. An agent with five versions that goes back to
    // version 3 shows 3, yet the next one published is 6 and is compared with 5. For a version of
    // the source, copiedFrom moves instead and the agent's own marker stays.
    if (own) agent.agent.configVersion = { version: own.version };
    else if (copiedFrom)
      agent.agent.copiedFrom = { ...copiedFrom, version: version.version, versionId: version.id };
    space.push({ type: 'member.updated', member: agent });
    return { agent, missing: missingFor(space, agent, version.config) };
  });

  routes.member('PUT /api/agents/:agentId/config-sharing', ({ space, me, params, fields }) => {
    const agent = owned(space, params.agentId, me);
    agent.agent.configShared = fields.flag('shared');
    space.push({ type: 'member.updated', member: agent });
    return agent;
  });
}

function shown({ config, ...version }: StoredVersion): ConfigVersion {
  const { abilities, model, skills } = config;
  return {
    ...version,
    config: {
      runtime: model.runtime ?? 'claude-code',
      model: model.model || null,
      accessLevel: abilities.accessLevel ?? 'read_only',
      template: abilities.template ?? 'custom',
      skills,
    },
  };
}

/**
 * Missing values are evened out here, such as an absent acp to null, and keys are written in a
 * fixed order. changedSince compares text and would otherwise see a change where there is none.
 * The tools are still the live object, so whoever keeps the result has to clone it.
 */
function configOf(space: Space, { id, agent }: Agent): Config {
  const { template, accessLevel, commandGroups, web, permissionMode, runtime, acp, model } = agent;
  return {
    instructions: agent.instructions ?? '',
    abilities: { template, accessLevel, commandGroups, web, permissionMode },
    tools: toolsOf(space).get(id) ?? {},
    skills: skillsOf(space, id),
    model: { runtime, acp: acp ?? null, model: model || '' },
  };
}

function changedSince(space: Space, agent: Agent, { config }: StoredVersion): string[] {
  const now = configOf(space, agent);
  const parts = Object.keys(now) as (keyof Config)[];
  // An ability that is undefined is left out of the text, so it equals one that was never set.
  return parts.filter((part) => JSON.stringify(now[part]) !== JSON.stringify(config[part]));
}

export function publish(
  space: Space,
  agent: Agent,
  fields: Pick<ConfigVersion, 'summary' | 'publishedBy' | 'evaluation'> & { publishedAt?: string },
): StoredVersion {
  const versions = versionsOf(space).get(agent.id) ?? [];
  const [newest] = versions;
  const changes = newest ? changedSince(space, agent, newest) : [];
  // The first version is let through with an empty list of changes; later ones need at least one
  // difference.
  if (newest && changes.length === 0) throw conflict(`Nothing changed since version ${newest.version}.`);
  // Numbers run from 1 and go on from the newest version. The caller's fields are spread last, so
  // a publishedAt handed in wins over the clock.
  const version: StoredVersion = {
    id: newId('version'),
    version: (newest?.version ?? 0) + 1,
    publishedAt: space.now(),
    changes,
    // A copy: the agent goes on changing.
    config: structuredClone(configOf(space, agent)),
    ...fields,
  };
  // New versions go in front, because the newest is read elsewhere as the first entry.
  versionsOf(space).set(agent.id, [version, ...versions]);
  agent.agent.configVersion = { version: version.version };
  for (const { agent: copy } of copiesOf(space, agent)) {
    if (copy.copiedFrom) copy.copiedFrom = { ...copy.copiedFrom, latestVersion: version.version };
  }
  return version;
}

function copiesOf(space: Space, { id }: Member): Agent[] {
  return [...space.members.values()].filter(
    (member): member is Agent => member.agent?.copiedFrom?.agentId === id,
  );
}

function setUp(space: Space, { id, agent }: Agent, config: Config): void {
  // The clone keeps the stored version apart from the agent: its tools go into the live map, where
  // a handover later changes view_page in place.
  const { instructions, abilities, tools, skills, model } = structuredClone(config);
  // A key that is undefined in the version overwrites as well, so an ability the version didn't
  // have is cleared.
  Object.assign(agent, { instructions, ...abilities, ...model });
  toolsOf(space).set(id, tools);
  chooseSkills(space, id, skills);
}

/** What the agent's own side lacks for a version. */
function missingFor(space: Space, { id, agent }: Agent, config: Config): { detail: string }[] {
  const computer = space.gateways.get(agent.gatewayId ?? '');
  const { runtime = 'claude-code' } = config.model;
  // Runtimes are judged only if the computer has reported them. Without a version there the
  // runtime counts as not installed, and signing in is asked for only when signedIn is exactly
  // false, not when it is unknown.
  const known = computer?.info?.runtimes?.find((one) => one.runtime === runtime);
  // Relies on setUp having run: chooseSkills can attach only skills that still exist, so what the
  // version names and the agent lacks has been removed from the workspace.
  const kept = skillsOf(space, id);
  const gone = config.skills.filter((name) => !kept.includes(name));
  return [
    ...(computer ? [] : [{ detail: 'a computer to run on' }]),
    ...(computer?.info?.runtimes && !known?.version ? [{ detail: `${runtime} on ${computer.name}` }] : []),
    ...(known?.signedIn === false ? [{ detail: `signing in to ${runtime} on ${computer?.name}` }] : []),
    ...gone.map((name) => ({ detail: `the skill ${name}, which the workspace has removed` })),
  ];
}
