/*
 * Draws one person's row in the owner's list, in one of two forms with the same props, so that the
 * screen can pick either for its whole list. One form tells how far a sign-in has come, the other
 * lets an owner confirm a login that was only named. Both look up the member's name in the
 * workspace, hand title, detail and buttons to a common row, and remove a login through
 * github.unlink, differing only in what is said afterwards.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import type { GithubLink } from '#/core/records/github';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Strong } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { GithubCare } from './useGithub';

interface PersonLinkProps {
  link: GithubLink;
  /**
   * The same object for all rows, so one request under way disables the buttons of every row.
   */
  github: GithubCare;
}

/** Whether somebody has signed in with GitHub. */
export function ConnectedPerson({ link, github }: PersonLinkProps) {
  const styles = useStyles();
  const { memberId, login, signedInAt, actsAsSelf } = link;
  // The link names the member by id only, so the name to show is looked up in the workspace.
  const name = useWorkspaceValue(({ displayName }) => displayName(memberId));
  // Counts only once signedInAt is set. Without it the detail reads "Needs to reconnect" in the
  // warning colour, whatever actsAsSelf says.
  const identified = actsAsSelf ? 'Connected' : 'Identified only';
  return (
    <PersonRow
      title={<Strong>{name}</Strong>}
      detail={
        <Text style={!signedInAt && styles.warning}>
          {`@${login} · ${signedInAt ? identified : 'Needs to reconnect'}`}
        </Text>
      }
    >
      <RemoveButton login={login} busy={github.busy} onPress={() => github.unlink(login, 'Removed')} />
    </PersonRow>
  );
}

/** A login that somebody says is theirs, for an owner to confirm. */
export function ClaimedLogin({ link, github }: PersonLinkProps) {
  const { memberId, login, status, confirmedBy } = link;
  const name = useWorkspaceValue(({ displayName }) => displayName(memberId));
  // Brings its own leading space, so the detail reads "confirmed by Ann" with a confirmer and
  // plain "confirmed" without one.
  const by = useWorkspaceValue(({ displayName }) => (confirmedBy ? ` by ${displayName(confirmedBy)}` : ''));
  return (
    <PersonRow
      title={
        <Text>
          <Strong>{`@${login}`}</Strong>
          {` · ${name}`}
        </Text>
      }
      detail={status === 'confirmed' ? `confirmed${by}` : "check it's really theirs before confirming"}
    >
      {status === 'claimed' && (
        <Button
          size="sm"
          disabled={github.busy}
          accessibilityLabel={`Confirm @${login}`}
          onPress={() => github.confirm(login)}
          style={CENTRED}
        >
          Confirm
        </Button>
      )}
      <RemoveButton login={login} busy={github.busy} onPress={() => github.unlink(login, 'Unlinked')} />
    </PersonRow>
  );
}

/**
 * The label names the login because "Remove" is repeated on each row and would not tell a screen
 * reader whose it is.
 */
function RemoveButton({ login, busy, onPress }: { login: string; busy: boolean; onPress: () => void }) {
  return (
    <Button
      size="sm"
      variant="ghost"
      disabled={busy}
      accessibilityLabel={`Remove @${login}`}
      onPress={onPress}
      style={CENTRED}
    >
      Remove
    </Button>
  );
}

interface PersonRowProps {
  title: ReactNode;
  detail: ReactNode;
  children: ReactNode;
}

/**
 * Title and detail are placed inside a Text, so they have to be strings or inline text. A nested
 * Text inherits the style around it, which is why the warning style sets just a colour. The
 * children stand outside, beside the words.
 */
function PersonRow({ title, detail, children }: PersonRowProps) {
  const styles = useStyles();
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.detail}>{detail}</Text>
      </View>
      {children}
    </View>
  );
}

/**
 * Without "as const" the value would widen to string, which a style's alignSelf doesn't accept.
 */
const CENTRED = { alignSelf: 'center' } as const;

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 4, paddingVertical: 10, paddingHorizontal: 14 },
  words: { flex: 1, gap: 2 },
  title: { ...type.body, color: c.textBody },
  detail: { ...type.small, color: c.textMuted },
  warning: { color: c.warningText },
}));
