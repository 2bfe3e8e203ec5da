import type { GithubFeature, GithubSubscription } from '#/core/records/github';
import { toggled } from '#/ui/controls/choice';

export type Settings = Omit<GithubSubscription, 'id' | 'repository'>;

/**
 * The settings of one follow. They are written as a whole, so changes go out one after the other, each laid over what
 * the server has by then: two quick ones would undo each other, or what somebody else has changed.
 */
export function createFollowSettings(
  read: () => Promise<GithubSubscription | undefined>,
  write: (settings: Settings) => Promise<GithubSubscription>,
) {
  let last: Promise<unknown> = Promise.resolve();
  const next = <T>(work: () => Promise<T>): Promise<T> => {
    const done = last.then(work);
    last = done.catch(() => {});
    return done;
  };

  return {
    /** Writes what the edit changes, if anything. Answers the follow as it stands then, or nothing once it has ended. */
    change: (edit: (now: GithubSubscription) => Partial<Settings>): Promise<GithubSubscription | undefined> =>
      next(async () => {
        const now = await read();
        if (!now) return undefined;
        const changes = edit(now);
        const held = { ...now, ...writtenOf(now) };
        if (JSON.stringify({ ...held, ...changes }) === JSON.stringify(held)) return now;
        return write({ ...writtenOf(now), ...changes });
      }),
    /** Ends the follow after the changes before. */
    end: next,
  };
}

/** What goes with every change. Servers without settings for workflow runs are sent none. */
function writtenOf({ features, branches, labels, workflowMode, ...more }: GithubSubscription): Settings {
  if (!workflowMode) return { features, branches, labels };
  const { workflowNames = [], workflowEvents = [] } = more;
  return { features, branches, labels, workflowMode, workflowNames, workflowEvents };
}

/** A list in which one thing was turned on or off. */
export function withOne<Id extends string>(list: Id[], id: Id, on: boolean): Id[] {
  return list.includes(id) === on ? list : toggled(list, id);
}

/** The same for what a room hears of a repository: the last thing can't be turned off. */
export function withFeature(features: GithubFeature[], id: GithubFeature, on: boolean): GithubFeature[] {
  const rest = withOne(features, id, on);
  if (rest.length === 0) throw new Error('Follow at least one thing here, or unfollow the repository.');
  return rest;
}
