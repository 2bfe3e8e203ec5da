/*
 * Draws the box that explains a file's audience. It gets a finished access record and looks
 * nothing up but the theme. The scope alone chooses between the plain look and the warning look
 * with a lock, and also picks the sentence beneath; the label, place and people only fill in words
 * and faces.
 */
import { Text, View } from 'react-native';
import { Avatar } from '#/ui/controls/avatar';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import type { FileAccess } from '../access';

/** More faces than that say nothing. */
const MOST_FACES = 12;

/** Who can open a file, and why. */
export function AccessBox({ access: { scope, label, where, people } }: { access: FileAccess }) {
  // The icon takes its colour as a prop, so the palette is needed here beside the styles.
  const { c } = useTheme();
  const styles = useStyles();
  // Every scope but 'workspace' counts as closed, so an added scope would get the lock and the
  // private wording. 'private' is closed too and adds a second sentence.
  const closed = scope !== 'workspace';
  // Faces appear for 1 to 12 people. With 13 the whole row is left out, not cut to the first 12.
  return (
    <View style={[styles.box, closed && styles.closed]}>
      <Icon
        name={closed ? 'lock' : 'users'}
        size={17}
        color={closed ? c.warningText : c.textMuted}
        style={styles.icon}
      />
      <View style={styles.words}>
        <Text style={[styles.label, closed && styles.closedLabel]}>{label}</Text>
        <Text style={styles.reason}>
          {closed
            ? "Shared in a private conversation. It doesn't appear in anyone else's Files, search or agent context."
            : `Shared in ${where}, so anyone in it can open it, including people who join later.`}
          {scope === 'private' && ' Only you and the agent in this chat can read it.'}
        </Text>
        {people.length > 0 && people.length <= MOST_FACES && (
          <View style={styles.faces}>
            {people.map(({ id, kind, displayName, handle, photoUrl }) => (
              <Avatar key={id} kind={kind} name={displayName} handle={handle} photo={photoUrl} size={24} />
            ))}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * The closed variants change colours only and must come last in the style arrays to win.
 */
const useStyles = createStyles((c) => ({
  box: {
    flexDirection: 'row',
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  closed: { borderColor: c.warningLine, backgroundColor: c.warningSoft },
  icon: { marginTop: 1 },
  words: { flex: 1, gap: 3 },
  label: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  closedLabel: { color: c.warningText },
  reason: { ...type.small, color: c.textBody },
  faces: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 8 },
}));
