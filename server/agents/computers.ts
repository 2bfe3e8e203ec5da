/*
 * Lists the computers of a space and adds new ones. A new computer is stored and announced as
 * offline, and eight seconds later setOnline marks it online, announces it again and gives the
 * agents tied to it a chance to start their waiting runs.
 */
import type { Gateway, GatewayInfo, GatewayRuntime } from '#/core/records/workspace';
import type { Router } from '../http/router';
import { newId, randomText } from '../state/ids';
import type { Space } from '../state/space';
import { startNext } from './runs';

export const RUNTIMES = [
  { runtime: 'claude-code', version: '2.4.1', signedIn: true, visible: true },
  { runtime: 'codex', version: '0.88.0', signedIn: true, models: ['gpt-5.5-codex', 'gpt-5.5-codex-mini'] },
] as const satisfies GatewayRuntime[];

/**
 * setOnline hands this one object to each computer without info of its own. Replace a computer's
 * info instead of changing it in place, or the others change with it.
 */
export const USUAL_INFO: GatewayInfo = { platform: 'darwin', runtimes: [...RUNTIMES] };

/** The computers that agents run on. */
export function computerRoutes(routes: Router): void {
  routes.member('GET /api/gateways', ({ space }) => [...space.gateways.values()]);

  routes.member('POST /api/gateways', ({ space, me, fields }) => {
    const gateway: Gateway = {
      id: newId('computer'),
      name: fields.text('name', 'Give the computer a name.').slice(0, 60),
      ownerMemberId: me.id,
      online: false,
      lastSeenAt: null,
    };
    space.gateways.set(gateway.id, gateway);
    space.push({ type: 'gateway.updated', gateway });
    // Nobody runs the commands of a demo, so the computer comes by itself.
    space.world.later(8000, () => setOnline(space, gateway, true));
    const server = space.world.origin();
    const commands = [
      'npm install --global wickloft-gateway',
      `wickloft-gateway connect ${server} --token ${randomText(24)}`,
    ];
    return { gateway, commands };
  });
}

function setOnline(space: Space, gateway: Gateway, online: boolean): void {
  // Info that a computer already has is kept.
  Object.assign(gateway, { online, lastSeenAt: space.now(), info: gateway.info ?? USUAL_INFO });
  space.push({ type: 'gateway.updated', gateway });
  // This comes after the change of state, so startNext finds the computer as it now is.
  for (const { id, agent } of space.members.values()) {
    if (agent?.gatewayId === gateway.id) startNext(space, id);
  }
}
