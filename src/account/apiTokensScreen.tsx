/*
 * Shows the API tokens of a workspace, working ones ahead of ended ones, and lets a person make
 * new ones or revoke those that still work. The outer component settles first whether the server
 * offers tokens, so the hooks that load them run only where it does. One flag, own tokens or
 * everyone's, is worked out on each render and then decides the list, the wording and the revoke
 * call together. Making and revoking both hand over to the same reload, so rows change by loading
 * again and not by local edits.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ApiToken } from '#/core/records/account';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { LongList } from '#/platform/longList';
import { useBusyRows } from '#/ui/busyRows';
import { Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { NewToken } from './tokens/newToken';
import { TokenRow } from './tokens/tokenRow';
import { TokensHead, type TokensView } from './tokens/tokensHead';
import { useApiTokensApi, useTokens } from './tokens/useTokens';

export function ApiTokensScreen() {
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'api-tokens'));
  return offered ? <Tokens /> : <NeedsNewerServer feature="api-tokens" icon="key-round" />;
}

function Tokens() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const lists = useTokens();
  const [chosen, setChosen] = useState<TokensView>('mine');
  const [making, setMaking] = useState(false);
  const refreshControl = usePull(lists.reload);

  // A person who is no longer an owner sees only their own tokens again.
  const everyone = lists.owner && chosen === 'everyone';
  // Until the chosen list has loaded, value is undefined and the screen falls back to an empty
  // array: the header shows with no titles or rows under it.
  const { value } = everyone ? lists.everyones : lists.mine;
  const { busy, askToRevoke } = useRevoking(everyone, lists.reload);

  return (
    <View style={styles.screen}>
      <NavBar title="API tokens" sub="For scripts and the command line" onBack={goBack} />
      <LongList
        data={entriesOf(value?.tokens ?? [], everyone)}
        extraData={busy}
        keyExtractor={(entry) => (typeof entry === 'string' ? entry : entry.token.id)}
        getItemType={(entry) => (typeof entry === 'string' ? 'title' : 'token')}
        estimatedItemSize={90}
        renderItem={({ item }) =>
          typeof item === 'string' ? (
            <Label style={styles.label}>{item}</Label>
          ) : (
            <TokenRow
              token={item.token}
              everyone={everyone}
              divider={!item.first}
              busy={busy.has(item.token.id)}
              onRevoke={item.token.state === 'active' ? () => askToRevoke(item.token) : undefined}
            />
          )
        }
        ListHeaderComponent={
          <TokensHead
            lists={lists}
            view={everyone ? 'everyone' : 'mine'}
            onView={setChosen}
            onNew={() => setMaking(true)}
          />
        }
        refreshControl={refreshControl}
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
      {making && <NewToken onClose={() => setMaking(false)} onMade={lists.reload} />}
    </View>
  );
}

/** The tokens that work, and then the others, each under their title. */
function entriesOf(tokens: ApiToken[], everyone: boolean) {
  // Only 'active' counts as working. A token in some other state lands in the second part, where
  // the row gets no revoke handler.
  const isWorking = ({ state }: ApiToken) => state === 'active';
  const working = tokens.filter(isWorking);
  const ended = tokens.filter((token) => !isWorking(token));
  // An empty part yields nothing, not even its title. Two working tokens yield three entries: the
  // title, one with first true, one with first false. The first goes without a divider, as it sits
  // right under the title. Titles also serve as list keys, so the two must differ.
  const under = (title: string, part: ApiToken[]) =>
    part.length > 0 ? [title, ...part.map((token, index) => ({ token, first: index === 0 }))] : [];
  return [
    ...under(`Working · ${working.length}`, working),
    ...under(everyone ? 'Revoked or expired in the last 30 days' : 'Revoked or expired', ended),
  ];
}

function useRevoking(everyone: boolean, reload: () => Promise<unknown>) {
  const api = useApiTokensApi();
  const toast = useToast();
  const { busy, run } = useBusyRows();

  // The toast waits for the server's answer, so a failed call neither claims success nor reloads.
  // The reload is awaited inside run, which makes it part of the same task for this row.
  const revoke = ({ id, name }: ApiToken) =>
    run(id, async () => {
      await (everyone ? api.revokeAny(id) : api.revoke(id));
      toast.show(`Revoked “${name}”`);
      await reload();
    });

  // Nothing is sent before the destructive button is pressed. That button keeps the revoke of the
  // render in which the question was asked, and with it the choice between revoke and revokeAny.
  const askToRevoke = (token: ApiToken) =>
    askAlert({
      title: `Revoke “${token.name}”?`,
      message: "It stops working at once. This can't be undone.",
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Revoke it', style: 'destructive', onPress: () => revoke(token) },
      ],
    });

  return { busy, askToRevoke };
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  label: { marginTop: 20, marginBottom: 2, marginHorizontal: 18 },
}));
