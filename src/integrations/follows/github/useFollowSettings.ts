import { useState } from 'react';
import type { Loaded } from '#/core/loaded';
import type { GithubSubscription } from '#/core/records/github';
import { useToast } from '#/ui/toast';
import { useGithubApi } from '../../github/api';
import { noted } from '../unanswered';
import { createFollowSettings, type Settings } from './followSettings';

/** All that the room follows. */
export type RoomFollows = Pick<Loaded<GithubSubscription[]>, 'change'>;

type Edit = (now: GithubSubscription) => Partial<Settings>;

/** What changes a follow. */
export interface ChangeFollow {
  /** For what is pressed: says in a toast why it failed. */
  now(edit: Edit): void;
  /** For what is typed: answers the follow as it stands then, unless the room no longer follows it. */
  typed(edit: Edit): Promise<GithubSubscription | undefined>;
}

/** Changes one of a room's follows, and ends it. What shows is always the server's last answer. */
export function useFollowSettings(roomId: string, follow: GithubSubscription, all: RoomFollows) {
  const api = useGithubApi();
  const toast = useToast();
  const { id, repository } = follow;
  const [settings] = useState(() =>
    createFollowSettings(
      async () => (await api.subscriptions(roomId)).find((one) => one.id === id),
      (written) => api.updateSubscription(roomId, id, written),
    ),
  );
  const show = (now: GithubSubscription | undefined) => {
    all.change((follows) => follows.flatMap((one) => (one.id === id ? (now ?? []) : one)));
    return now;
  };

  const change: ChangeFollow = {
    now: (edit) => {
      change.typed(edit).catch(toast.fail);
    },
    typed: (edit) => noted(roomId, settings.change(edit).then(show)),
  };
  const end = () => {
    const ended = settings.end(async () => {
      await api.unsubscribe(roomId, { repository });
      show(undefined);
    });
    return noted(roomId, ended).catch(toast.fail);
  };
  return { change, end };
}
