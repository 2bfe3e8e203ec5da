/*
 * Loads the GitHub settings, the links between members and logins, and the relays, and wraps each
 * change to them in one common sequence. A change makes its request, then shows a toast if it has
 * words for one, then reloads all three sources, so what is on screen comes from the server again.
 * All changes share one busy flag, which the controls use to disable themselves.
 */
import { type Loaded, useLoaded } from '#/core/loaded';
import type { Relay } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openInApp } from '#/platform/browser';
import { useBusy } from '#/ui/busy';
import { openAfter } from '#/ui/goingOn';
import { useToast } from '#/ui/toast';
import { postingToast } from '../postInRooms';
import { useBotsApi } from '../relays/api';
import { forgetRelayProfiles } from '../relays/profiles';
import { useRelays } from '../relays/relays';
import { useGithubApi } from './api';

/**
 * Derived from the hook, so an action added there reaches the components that take this type
 * without a second declaration.
 */
export type GithubCare = ReturnType<typeof useGithub>;

/** The workspace's GitHub app and who is who there, with what can be done about it: one thing at a time. */
export function useGithub() {
  const api = useGithubApi();
  const botsApi = useBotsApi();
  const toast = useToast();
  const { busy, run } = useBusy();
  // Relays are asked for only as an owner on a server with bots. For others, waiting leaves them
  // out, or it would never end.
  const seesRelays = useWorkspaceValue(
    (workspace) => workspace.me.role === 'owner' && serverHas(workspace, 'bots'),
  );
  const settings = useLoaded('settings', api.settings);
  const links = useLoaded('links', api.links);
  const relays = useRelays(seesRelays);
  const reload = () => Promise.all([settings.reload(), links.reload(), relays.reload()]);

  // A call that fails skips both the toast and the reload, and the rejection goes to run. The
  // words are said before reloading, so they don't wait for three more answers.
  const act = (call: () => Promise<unknown>, said?: string) =>
    run(async () => {
      await call();
      if (said) toast.show(said);
      await reload();
    });

  return {
    settings,
    links,
    /** The relay that posts what happens on GitHub. */
    relay: relays.value?.find(({ kind }) => kind === 'github'),
    waiting: [settings, links].some(isAwaited) || (seesRelays && !relays.value && !relays.error),
    reload,
    busy,

    /** Ends when the person is back from GitHub. */
    connect: (identifyOnly: boolean) =>
      act(() => openAfter(api.signIn({ identifyOnly }), ({ url }) => openInApp(url))),
    stopActing: () => act(api.stopActing, "Buttons act as the workspace's app again"),
    disconnect: () => act(api.unlinkMine, 'Disconnected from GitHub'),
    claim: (login: string, done: () => void) =>
      act(async () => {
        await api.claim(login);
        // Reached only when the claim was accepted, and before the reload, so the field empties
        // without waiting for it.
        done();
      }, 'Linked. A workspace owner confirms it.'),
    confirm: (login: string) => act(() => api.confirm(login), `@${login} confirmed`),
    unlink: (login: string, said: string) => act(() => api.unlink(login), said),
    setPosting: ({ id }: Relay, on: boolean) =>
      act(
        async () => {
          // The switch says "on" where the server keeps "disabled", hence the negation: turning it
          // on sends disabled: false.
          const relay = await botsApi.update(id, { disabled: !on });
          // Puts the server's answer into the list at once, so the switch needn't wait for the
          // reload that follows.
          relays.change((all) => all.map((one) => (one.id === id ? relay : one)));
          // Relay profiles are kept apart from this list, so the reload wouldn't renew them.
          forgetRelayProfiles();
        },
        postingToast('GitHub', on),
      ),
  };
}

/** Neither loaded nor refused so far. */
function isAwaited({ value, error, loading }: Pick<Loaded<unknown>, 'value' | 'error' | 'loading'>): boolean {
  // A reload that still has its old value isn't awaited, so the content stays up instead of giving
  // way to a spinner. After an error the wait is over as well, and the error can be shown.
  return loading && value === undefined && error === undefined;
}
