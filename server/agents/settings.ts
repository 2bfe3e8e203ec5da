/*
 * Turns the fields of a call into checked values for an agent's settings. Each function either
 * returns a clean value or throws a refusal, and none of them writes to the agent or the space.
 * The main function collects only what the call names, so a caller can lay the result over the
 * settings it passed in as the earlier state.
 */
import type { AgentInfo } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { isFree } from '../account/joining';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden } from '../http/refusal';
import type { Space } from '../state/space';
import { CATALOG } from './catalog';

const TEXTS = ['purpose', 'instructions', 'workdir', 'model', 'template'] as const;
const FLAGS = ['verbose', 'web', 'sessionAccess', 'modelFallback'] as const;

export function nameIn(fields: Fields): string {
  return fields.text('name', 'name: Give it a name.').slice(0, 60);
}

export function handleIn(space: Space, agent: Member, fields: Fields): string {
  const handle = fields.text('handle').toLowerCase().replace(/^@/, '');
  if (!/^[a-z0-9][a-z0-9-]{0,31}$/.test(handle)) {
    throw badRequest('handle: use lowercase letters, numbers and dashes.');
  }
  // An agent's present handle is taken by the agent itself, so sending it back unchanged has to
  // skip the test for a free one.
  if (handle !== agent.handle && !isFree(space, handle))
    throw conflict('Another member already uses that handle.');
  return handle;
}

/** The settings that a call names. It changes nothing yet, so that a refusal leaves an agent whole. */
export function settingsIn(space: Space, before: AgentInfo, fields: Fields, me: Member): Partial<AgentInfo> {
  const settings: Partial<AgentInfo> = {};
  // An emptied text comes back as null and is stored as undefined. Its key is still present, which
  // tells "cleared" from "not named".
  for (const key of TEXTS) if (fields.has(key)) settings[key] = fields.optionalText(key) ?? undefined;
  for (const key of FLAGS) if (fields.has(key)) settings[key] = fields.flag(key);
  if (fields.has('sessionAccess') && before.ownerMemberId !== me.id) {
    throw forbidden('Only its owner can let it look at their sessions.');
  }
  if (fields.has('starters')) settings.starters = texts(fields, 'starters').slice(0, 4);
  if (fields.has('commandGroups')) {
    const picked = fields.ids('commandGroups');
    // Going through the catalog rather than the picked ids drops unknown ones and keeps the
    // catalog's order: with a, b, c there, picking c, x, a gives a, c.
    settings.commandGroups = CATALOG.groups.map(({ id }) => id).filter((id) => picked.includes(id));
  }
  if (fields.has('accessLevel'))
    settings.accessLevel = fields.oneOf('accessLevel', ['read_only', 'edit', 'full']);
  if (fields.has('permissionMode')) settings.permissionMode = fields.oneOf('permissionMode', ['deny', 'ask']);
  if (fields.has('sessionMode')) settings.sessionMode = fields.oneOf('sessionMode', ['headless', 'visible']);
  if (fields.has('runtime')) settings.runtime = fields.oneOf('runtime', ['claude-code', 'codex', 'acp']);
  if (fields.has('acp')) {
    const acp = fields.record('acp');
    settings.acp = acp && {
      preset: acp.optionalText('preset'),
      command: acp.text('command', 'Which command starts it?'),
      args: texts(acp, 'args'),
    };
  }
  if (fields.has('gatewayId')) settings.gatewayId = computerIn(space, before, fields, me);
  return settings;
}

/** An agent runs with its owner's login, so that it stays on its owner's computers. */
function computerIn(space: Space, agent: AgentInfo, fields: Fields, me: Member): string | null {
  const id = fields.optionalText('gatewayId');
  // No id takes the agent off its computer. The present id passes without a lookup, so saving
  // other settings still works once that computer is gone.
  if (!id || id === agent.gatewayId) return id;
  const computer = space.gateways.get(id);
  if (!computer) throw badRequest('That computer is gone. Choose another.');
  const fits =
    agent.ownership === 'workspace'
      ? computer.workspaceOwned
      : computer.ownerMemberId === agent.ownerMemberId;
  if (!fits) {
    const isMine = agent.ownerMemberId === me.id && agent.ownership !== 'workspace';
    throw badRequest(`That computer isn't ${isMine ? 'yours' : 'one it may run on'}.`);
  }
  return id;
}

/** A list whose entries may be alike, unlike ids. */
function texts(fields: Fields, name: string): string[] {
  const value = fields.values[name];
  // An empty list passes, which is how starters are cleared.
  if (!Array.isArray(value) || value.some((entry) => typeof entry !== 'string')) {
    throw badRequest(`"${name}" has to be a list of texts.`);
  }
  return value;
}
