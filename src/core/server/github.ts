import { listOf, orElse, recordOf, text, word } from '#/core/records/check';
import type { GithubFeature, GithubLink, GithubSettings, GithubSubscription } from '#/core/records/github';
import { type Calls, expectAnswer } from './calls';

const names = orElse(listOf(text), []);
const features = orElse(listOf<GithubFeature>(word), []);
const asSettings = recordOf<GithubSettings>({
  installations: orElse(listOf(recordOf<{ account: string }>({ account: text })), null),
});
const asLink = recordOf<GithubLink>({ memberId: text, login: text });
const asSubscription = recordOf<GithubSubscription>({
  id: text,
  repository: text,
  features,
  branches: orElse(listOf(text), null),
  labels: names,
});
type Rest = Pick<GithubSubscription, 'repository' | 'features'>;
const asRest = recordOf<{ subscription: Rest | null }>({
  subscription: orElse(recordOf<Rest>({ repository: text, features }), null),
});

type Settings = Omit<GithubSubscription, 'id' | 'repository'>;

/** Fields that are left out stay as they were, or start as the server has them. */
export interface GithubFollow extends Partial<Omit<Settings, 'workflowEvents'>> {
  repository: string;
  /** Typed ones too: the server knows which there are. */
  workflowEvents?: string[];
}

/** The workspace's GitHub app, who is who there, and which rooms follow repositories. */
export function githubCalls({ read, send, answer }: Calls) {
  const link = (login: string) => `/api/workspace/github/links/${encodeURIComponent(login)}`;
  const follows = (roomId: string) => `/api/rooms/${encodeURIComponent(roomId)}/github`;
  return {
    settings: () => read(asSettings, 'GET', '/api/workspace/github'),
    links: () => read(listOf(asLink), 'GET', '/api/workspace/github/links'),
    claim: (login: string) => send('PUT', '/api/me/github', { login }),
    confirm: (login: string) => send('POST', `${link(login)}/confirm`, {}),
    /** Answers the page on which the person signs in. */
    signIn: (options: { identifyOnly?: boolean } = {}) =>
      read(recordOf<{ url: string }>({ url: text }), 'POST', '/api/me/github/sign-in', options),
    stopActing: () => send('DELETE', '/api/me/github/act'),
    unlinkMine: () => send('DELETE', '/api/me/github'),
    unlink: (login: string) => send('DELETE', link(login)),

    /** Fails with status 409 while GitHub isn't connected. */
    repositories: () => read(listOf(text), 'GET', '/api/workspace/github/repositories'),
    subscriptions: (roomId: string) => read(listOf(asSubscription), 'GET', follows(roomId)),
    subscribe: (roomId: string, follow: GithubFollow) => send('POST', follows(roomId), follow),
    updateSubscription: (roomId: string, id: string, settings: Settings) =>
      read(asSubscription, 'PUT', `${follows(roomId)}/${encodeURIComponent(id)}`, settings),
    /** "*" stands for every repository; without features the whole follow ends. Answers what is left of it. */
    unsubscribe: async (roomId: string, follow: { repository: string; features?: GithubFeature[] }) =>
      expectAnswer(asRest, await answer([], 'POST', `${follows(roomId)}/unsubscribe`, follow)),
  };
}
