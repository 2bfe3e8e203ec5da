import { FEED_ABOUT, FEED_NAME, FEED_SERVICES } from '#/core/records/feeds';
import type { RelayProfile } from '#/core/records/integrations';
import type { WorkspaceContext } from '#/core/workspace/context';

const serviceOf = (kind: string) => FEED_SERVICES.find((service) => service === kind);

/** What a relay does, in its own words or in those for its kind. */
export function aboutOf({ kind, description }: RelayProfile): string {
  if (description) return description;
  if (kind === 'github') return 'Posts what happens on GitHub in the rooms that follow a repository.';
  const service = serviceOf(kind);
  return service ? FEED_ABOUT[service] : 'No description.';
}

/** Where a relay comes from, as far as that is known. */
export function originOf(
  { kind, createdBy, fromWorkspace }: RelayProfile,
  { me, member }: Pick<WorkspaceContext, 'me' | 'member'>,
): string | undefined {
  if (fromWorkspace) return `Installed from ${fromWorkspace}`;
  const maker = member(createdBy);
  if (maker) return maker.id === me.id ? 'You made it' : `Made by ${maker.displayName}`;
  if (kind === 'github') return "The workspace's GitHub relay";
  const service = serviceOf(kind);
  return service && `The workspace's ${FEED_NAME[service]} relay`;
}
