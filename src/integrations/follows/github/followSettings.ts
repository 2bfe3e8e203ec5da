import type { GithubFeature, GithubSubscription } from '#/core/records/github';
import { toggled } from '#/ui/controls/choice';

export type Settings = Omit<GithubSubscription, 'id' | 'repository'>;

export type FollowSettings = ReturnType<typeof createFollowSettings>;

/**
 * The settings of one follow. They are written as a whole, so changes go out one after the other, each worked out from
 * the answer before it: two quick ones would undo each other.
 */
export function createFollowSettings(
  loaded: GithubSubscription,
  write: (settings: Settings) => Promise<GithubSubscription>,
) {
  /** As last answered; absent once the room no longer follows it. */
  let follow: GithubSubscription | undefined = loaded;
  let last: Promise<unknown> = Promise.resolve();

  const next = (work: (now: GithubSubscription) => Promise<void>) => {
    const done = last.then(() => follow && work(follow));
    last = done.catch(() => {});
    return done;
  };

  return {
    /** It was loaded anew. */
    renew(now: GithubSubscription): void {
      follow = now;
    },
    /** Writes what the edit changes, if anything, and answers the follow as it stands then. */
    async change(
      edit: (now: GithubSubscription) => Partial<Settings>,
    ): Promise<GithubSubscription | undefined> {
      await next(async (now) => {
        const changes = edit(now);
        const held = { ...now, ...writtenOf(now) };
        if (JSON.stringify({ ...held, ...changes }) === JSON.stringify(held)) return;
        follow = await write({ ...writtenOf(now), ...changes });
      });
      return follow;
    },
    /** Ends the follow. Changes that come later have nothing to change. */
    end: (unfollow: () => Promise<unknown>) =>
      next(async () => {
        await unfollow();
        follow = undefined;
      }),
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

/** The same for what a room hears, which can't be nothing. */
export function withFeature(features: GithubFeature[], id: GithubFeature, on: boolean): GithubFeature[] {
  const rest = withOne(features, id, on);
  if (rest.length === 0) throw new Error('Follow at least one thing here, or unfollow the repository.');
  return rest;
}
