import { firstName } from '#/core/text/format';
import type { WorkspaceContext } from '#/core/workspace/context';

type Names = Pick<WorkspaceContext, 'me' | 'member'>;

/** A first name inside a sentence; "you" for the reader. */
export function nameOrYou({ me, member }: Names, id: string | undefined): string {
  if (id === me.id) return 'you';
  const who = member(id);
  return who ? firstName(who.displayName) : 'someone';
}

/** The same with agents by their whole name. */
export function makerName(names: Names, id: string | undefined): string {
  const who = names.member(id);
  return who?.kind === 'agent' ? who.displayName : nameOrYou(names, id);
}
