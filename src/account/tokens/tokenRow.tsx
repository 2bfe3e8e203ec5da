/*
 * Draws one API token as a row: a picture, its name, the hint of its secret, and a line on what it
 * reaches and how long it lasts. The row finds the token's member in the workspace by id and has
 * words ready for when nobody is found. It changes nothing itself: revoking and the busy state
 * belong to the parent, which leaves out the handler where no button should stand.
 */
import { Text, View } from 'react-native';
import type { ApiToken } from '#/core/records/account';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { lifeLine, scopeLine } from './choices';

/** What every token begins with. */
const PREFIX = 'wkl_';

interface TokenRowProps {
  token: ApiToken;
  /** Among everybody's tokens a row says whose it is. */
  everyone: boolean;
  /**
   * Draws a thin line above the row.
   */
  divider: boolean;
  /**
   * Shows only on the revoke button, so it has no effect on a row without onRevoke.
   */
  busy: boolean;
  /** Absent for a token that no longer works. */
  onRevoke?: () => void;
}

export function TokenRow({ token, everyone, divider, busy, onRevoke }: TokenRowProps) {
  const styles = useStyles();
  // Goes into lifeLine, so that the words about the token's life are worked out against the
  // current time.
  const now = useNow();
  const { c } = useTheme();
  // Can be missing. The avatar then stands for "Someone who left", and the title is the token's
  // name alone, with no person before it.
  const member = useWorkspaceValue((workspace) => workspace.member(token.memberId));
  // lifeLine gets a way to turn a member's id into a name. An empty display name also becomes
  // "someone", which ?? would let through as a blank.
  const life = useWorkspaceValue((workspace) =>
    lifeLine(token, (id) => workspace.member(id)?.displayName || 'someone', now),
  );
  return (
    <View style={[styles.row, divider && styles.divided, token.state !== 'active' && styles.ended]}>
      {everyone ? (
        <Avatar
          size={32}
          name={member?.displayName || 'Someone who left'}
          handle={member?.handle}
          photo={member?.photoUrl}
        />
      ) : (
        <Icon name="key-round" size={20} color={c.textMuted} />
      )}
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {everyone && member ? `${member.displayName} · ${token.name}` : token.name}
        </Text>
        <Text style={styles.hint}>{`${PREFIX}…${token.hint}`}</Text>
        <Text style={styles.detail}>{`${scopeLine(token)} · ${life}`}</Text>
      </View>
      {onRevoke && (
        <Button
          size="sm"
          variant="ghost"
          busy={busy}
          accessibilityLabel={`Revoke ${token.name}`}
          onPress={onRevoke}
          style={styles.revoke}
        >
          Revoke
        </Button>
      )}
    </View>
  );
}

/**
 * A token in any state but active is dimmed through ended. The negative margin on revoke takes
 * back 14 of the row's 18 at the right, so that the ghost button stands 4 from the edge.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, marginHorizontal: 18, paddingVertical: 12 },
  divided: { borderTopWidth: 1, borderColor: c.lineFaint },
  ended: { opacity: 0.6 },
  words: { flex: 1, gap: 3 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  hint: { ...type.meta, color: c.textFaint },
  detail: { ...type.small, color: c.textMuted },
  revoke: { alignSelf: 'center', marginRight: -14 },
}));
