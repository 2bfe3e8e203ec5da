/*
 * Lets the people who manage an agent write down what it may do, with an optional end date. Grants
 * are kept as one list per agent in grantsOf. Routes that write get the list from changeable,
 * which checks the right to do so, and grants go out through shown, which adds whether they have
 * expired.
 */
import type { OwnerGrant } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { canManageSettings } from '#/core/workspace/rules';
import type { Fields } from '../http/fields';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { agentIn } from './agentRoutes';

/** What agents may do, in the words of their people. */
export const grantsOf = perSpace(() => new Map<string, OwnerGrant[]>());

const TEXT_MAX = 500;

export function grantRoutes(routes: Router): void {
  routes.member('GET /api/agents/:agentId/grants', ({ space, params }) =>
    (grantsOf(space).get(agentIn(space, params.agentId).id) ?? []).map((grant) => shown(space, grant)),
  );

  routes.member('POST /api/agents/:agentId/grants', ({ space, me, params, fields }) => {
    const grants = changeable(space, params.agentId, me);
    const grant: OwnerGrant = { id: newId('grant'), ...fieldsIn(fields), createdBy: me.id };
    // For an agent without grants, changeable returns an empty array that isn't in the map, so the
    // new list has to be stored.
    grantsOf(space).set(params.agentId, [...grants, grant]);
    return shown(space, grant);
  });

  routes.member('PUT /api/agents/:agentId/grants/:grantId', ({ space, me, params, fields }) => {
    const grants = changeable(space, params.agentId, me);
    const grant = found(
      grants.find(({ id }) => id === params.grantId),
      'That permission is gone already.',
    );
    // This changes the stored grant in place and keeps its id and creator. fieldsIn runs first, so
    // refused input leaves the grant as it was.
    return shown(space, Object.assign(grant, fieldsIn(fields)));
  });

  routes.member('DELETE /api/agents/:agentId/grants/:grantId', ({ space, me, params }) => {
    const grants = changeable(space, params.agentId, me);
    // Deleting an id that isn't there changes nothing and still succeeds, unlike the update above.
    grantsOf(space).set(
      params.agentId,
      grants.filter(({ id }) => id !== params.grantId),
    );
  });
}

/** The agent reads them as its owner's word, so that nobody else may write there. */
function changeable(space: Space, agentId: string, me: Member): OwnerGrant[] {
  const { agent, displayName } = agentIn(space, agentId);
  if (!canManageSettings(agent, me)) throw forbidden(`Only people who manage ${displayName} can do that.`);
  return grantsOf(space).get(agentId) ?? [];
}

function fieldsIn(fields: Fields): Pick<OwnerGrant, 'text' | 'expiresAt'> {
  const text = fields.text('text', 'Write what it may do.');
  if (text.length > TEXT_MAX) throw badRequest(`A permission has at most ${TEXT_MAX} characters.`);
  // Null means that it doesn't expire. An update that leaves out expiresAt therefore removes an
  // earlier end date.
  return { text, expiresAt: fields.values.expiresAt ? fields.time('expiresAt') : null };
}

/**
 * Expiry is worked out on each read. The times are compared as text, so both must have the same
 * ISO form; a grant expires at the very moment named.
 */
const shown = (space: Space, grant: OwnerGrant): OwnerGrant => ({
  ...grant,
  expired: Boolean(grant.expiresAt && grant.expiresAt <= space.now()),
});
