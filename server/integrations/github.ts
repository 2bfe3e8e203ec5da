import { GITHUB_FEATURES, type GithubFeature, type GithubSubscription } from '#/core/records/github';
import type { Member } from '#/core/records/workspace';
import { ownersOnly } from '../account/access';
import { readable } from '../conversations/conversations';
import type { Fields } from '../http/fields';
import { badRequest, conflict, found } from '../http/refusal';
import type { Router } from '../http/router';
import { post } from '../messages/posting';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { followableRoom } from './follows';
import { relaysOf } from './relays';

const USUAL = GITHUB_FEATURES.slice(0, 5);

type Follow = GithubSubscription & { roomId: string };

export const githubOf = perSpace(() => ({
  /** What the workspace's app reaches; null while GitHub isn't connected. */
  repositories: null as string[] | null,
  follows: [] as Follow[],
}));

/** The rooms that follow repositories. */
export function githubRoutes(all: Router): void {
  const routes = all.needing('github-notifications');

  routes.member('GET /api/workspace/github/repositories', ({ space }) => reached(space));

  routes.member('GET /api/rooms/:roomId/github', ({ space, me, params }) => {
    const { id } = readable(space, params.roomId, me).record;
    return githubOf(space)
      .follows.filter(({ roomId }) => roomId === id)
      .map(shown);
  });

  routes.member('POST /api/rooms/:roomId/github', ({ space, me, params, fields }) => {
    const room = followableRoom(space, params.roomId, me);
    const typed = fields.text('repository', 'Which repository?');
    const repository = reached(space).find((name) => name.toLowerCase() === typed.toLowerCase());
    if (!repository) throw conflict(`The workspace's GitHub App isn't installed on ${typed}.`);
    const known = followOf(space, room.record.id, repository);
    const follow = known ?? newFollow(room.record.id, repository);
    const heard = [...follow.features, ...featuresFrom(fields)];
    Object.assign(follow, settingsIn(fields, me), {
      features: GITHUB_FEATURES.filter((one) => heard.includes(one)),
    });
    if (!known) githubOf(space).follows.push(follow);
    const relay = relaysOf(space).find(({ profile }) => profile.kind === 'github');
    if (relay && !relay.disabled) {
      const { id, name, kind } = relay.profile;
      const body = `This room follows **${repository}** now: ${follow.features.join(', ')}.`;
      post(space, room, { body, bot: { id, name, kind } });
    }
    return shown(follow);
  });

  routes.member('PUT /api/rooms/:roomId/github/:id', ({ space, me, params, fields }) => {
    const room = followableRoom(space, params.roomId, me);
    const follow = found(
      githubOf(space).follows.find(({ id, roomId }) => id === params.id && roomId === room.record.id),
      "This room doesn't follow that repository any more.",
    );
    const features = featuresFrom(fields);
    if (features.length === 0)
      throw badRequest('Follow at least one thing here, or unfollow the repository.');
    return shown(Object.assign(follow, settingsIn(fields, me), { features }));
  });

  routes.member('POST /api/rooms/:roomId/github/unsubscribe', ({ space, me, params, fields }) => {
    const { id } = followableRoom(space, params.roomId, me).record;
    const github = githubOf(space);
    const repository = fields.text('repository', 'Which repository?');
    if (repository === '*') {
      github.follows = github.follows.filter(({ roomId }) => roomId !== id);
      return { subscription: null };
    }
    const follow = followOf(space, id, repository);
    if (!follow) throw conflict(`This room doesn't follow ${repository}.`);
    const ended = featuresFrom(fields);
    follow.features = ended.length > 0 ? follow.features.filter((one) => !ended.includes(one)) : [];
    if (follow.features.length > 0) return { subscription: shown(follow) };
    github.follows = github.follows.filter((other) => other !== follow);
    return { subscription: null };
  });
}

const shown = ({ roomId: _, ...follow }: Follow): GithubSubscription => follow;

function reached(space: Space): string[] {
  const { repositories } = githubOf(space);
  if (repositories) return repositories;
  throw conflict("GitHub isn't connected to this workspace. A workspace owner connects it.");
}

export function newFollow(roomId: string, repository: string): Follow {
  return {
    id: newId('follow'),
    roomId,
    repository,
    features: USUAL,
    branches: null,
    labels: [],
    skipDrafts: false,
    onlyMembers: false,
    skipBots: false,
    workflowMode: 'changes',
    workflowNames: [],
    workflowEvents: [],
    workflowLogs: false,
  };
}

function followOf(space: Space, roomId: string, repository: string): Follow | undefined {
  return githubOf(space).follows.find(
    (follow) => follow.roomId === roomId && follow.repository.toLowerCase() === repository.toLowerCase(),
  );
}

function featuresFrom(fields: Fields): GithubFeature[] {
  return fields.ids('features').map((name) => {
    const feature = GITHUB_FEATURES.find((one) => one === name);
    if (!feature) throw badRequest(`GitHub has no ${name}.`);
    return feature;
  });
}

const LISTS = ['branches', 'labels', 'workflowNames', 'workflowEvents'] as const;
const FLAGS = ['skipDrafts', 'onlyMembers', 'skipBots', 'workflowLogs'] as const;

/** The settings that a call names; the others stay. */
function settingsIn(fields: Fields, me: Member): Partial<Follow> {
  // A log can hold what shouldn't be shared.
  if (fields.has('workflowLogs')) ownersOnly({ me });
  const named = <T>(names: readonly string[], read: (name: string) => T) =>
    Object.fromEntries(names.filter((name) => fields.has(name)).map((name) => [name, read(name)]));
  return {
    ...named(LISTS, (name) => (fields.values[name] === null ? null : fields.ids(name))),
    ...named(FLAGS, (name) => fields.flag(name)),
    ...named(['workflowMode'], (name) => fields.oneOf(name, ['all', 'changes', 'failures'])),
  };
}
