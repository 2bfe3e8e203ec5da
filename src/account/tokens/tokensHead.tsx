/*
 * Draws what stands above a list of API tokens: an explanation, the button for a new one, and the
 * lines for loading, failure and an empty list. The chosen view picks one of the two lists from
 * useTokens, and that list's value and error decide which parts appear. An owner can also change
 * between the views, and among everybody's tokens gets the switch for the whole workspace. The
 * switch asks the server first, then corrects both lists in place and loads them again.
 */
import { Text, View } from 'react-native';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Note } from '#/ui/controls/card';
import { Action, ActionList } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { Segmented } from '#/ui/controls/segmented';
import { Switch } from '#/ui/controls/switch';
import { ErrorLine, Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';
import { useApiTokensApi, type useTokens } from './useTokens';

export type TokensView = 'mine' | 'everyone';

interface TokensHeadProps {
  /**
   * The parent calls useTokens and hands over its result, so that the switch here corrects and
   * reloads the same lists the parent holds, not a second copy.
   */
  lists: ReturnType<typeof useTokens>;
  view: TokensView;
  onView: (view: TokensView) => void;
  /**
   * Can be reached only from the person's own view, and only once the list has loaded and says
   * that tokens are enabled.
   */
  onNew: () => void;
}

/** What stands above the tokens. */
export function TokensHead({ lists, view, onView, onNew }: TokensHeadProps) {
  const styles = useStyles();
  // Neither value nor error means still loading, which gives the spinner. Both can show together:
  // the error line doesn't take away what the value draws. The error is compared with undefined,
  // so that an empty message counts as a failure too and ends the spinner.
  const { value, error } = view === 'mine' ? lists.mine : lists.everyones;
  return (
    <View style={styles.head}>
      {lists.owner && (
        <Segmented
          value={view}
          onChange={onView}
          options={[
            ['mine', 'Yours'],
            ['everyone', "Everyone's"],
          ]}
          style={styles.views}
        />
      )}
      <Text style={styles.intro}>
        A token acts as you, so it reaches only what you can: private rooms and direct messages stay as
        private as they are here.
      </Text>
      {view === 'everyone' && value && <AllowSwitch enabled={value.enabled} lists={lists} />}
      {view === 'mine' && value?.enabled && (
        <Button icon="plus" onPress={onNew}>
          New token
        </Button>
      )}
      {error !== undefined && <ErrorLine style={styles.line}>{error}</ErrorLine>}
      {!value && error === undefined && <Spinner size={18} />}
      {view === 'mine' && value && !value.enabled && (
        <Note icon="lock">
          A workspace owner turned API tokens off here: none of them work, and new ones can't be made.
        </Note>
      )}
      {view === 'mine' && value?.enabled && value.tokens.length === 0 && (
        <Hint style={styles.line}>No tokens yet. Make one to use the CLI or the API.</Hint>
      )}
    </View>
  );
}

/** Stops every token of the workspace, or lets them work again. */
function AllowSwitch({ enabled, lists }: { enabled: boolean } & Pick<TokensHeadProps, 'lists'>) {
  const styles = useStyles();
  const api = useApiTokensApi();
  const toast = useToast();
  // While a change is running, busy locks the switch, so that a second one can't overtake it.
  const { busy, run } = useBusy();
  // The order matters. When setEnabled fails, nothing after it runs, so the lists and the toast
  // never claim a change that the server refused. showEnabled comes before the reload, so that the
  // switch already stands right while the lists load, and stays right if they can't be.
  const change = async (on: boolean) => {
    await api.setEnabled(on);
    lists.showEnabled(on);
    toast.show(on ? 'API tokens work again' : 'API tokens are off');
    await lists.reload();
  };
  return (
    <ActionList>
      <Action
        label="Allow API tokens"
        sub={
          <Text style={styles.effect}>
            {enabled
              ? 'People can make tokens for themselves. Off stops every token at once.'
              : "Off: no token works, and nobody can make one. Turning it on brings back the ones that haven't expired."}
          </Text>
        }
        trail={
          <Switch
            label="Allow API tokens"
            on={enabled}
            disabled={busy}
            onChange={(on) => run(() => change(on))}
          />
        }
      />
    </ActionList>
  );
}

const useStyles = createStyles((c) => ({
  head: { gap: 14, paddingTop: 14, paddingHorizontal: 16 },
  views: { marginHorizontal: 0 },
  intro: { ...type.small, marginHorizontal: 2, color: c.textMuted },
  line: { marginTop: 0 },
  effect: { ...type.small, color: c.textMuted },
}));
