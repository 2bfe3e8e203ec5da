/*
 * Draws one pressable row of the file list, with a thumbnail, the name, the uploader and size, an
 * access badge and a dot for a file not opened yet. FileRow takes the uploader and the badge from
 * the workspace, passes both through useOnceKnown and hands the badge to Access, which picks its
 * look by scope.
 */
import { Text, View } from 'react-native';
import type { WorkspaceFile } from '#/core/records/files';
import { firstName, formatBytes } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOnceKnown } from '#/core/workspace/onceKnown';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { type AccessBadge, accessBadge } from '../access';
import { FileThumb } from '../fileThumb';

export function FileRow({ file, onPress }: { file: WorkspaceFile; onPress: () => void }) {
  const styles = useStyles();
  // Ids are compared, not names, so a namesake of the reader is not shown as "You".
  const uploader = useWorkspaceValue(({ me, displayName }) =>
    file.uploadedBy === me.id ? 'You' : firstName(displayName(file.uploadedBy)),
  );
  // When this is missing, the line below shows the size alone, without a leading dot.
  const who = useOnceKnown(uploader);
  // Looked up by the file's room. Without a badge, the spoken label holds just the name and size,
  // and no Access is drawn.
  const badge = useWorkspaceValue((workspace) => accessBadge(workspace, file.roomId));
  const access = useOnceKnown(badge);
  const bytes = formatBytes(file.size);
  return (
    <Pressable
      role="button"
      aria-label={[file.name, bytes, access?.short].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <FileThumb file={file} />
      <View style={styles.words}>
        <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
          {file.name}
        </Text>
        <View style={styles.details}>
          <Text numberOfLines={1} style={styles.from}>
            {[who, bytes].filter(Boolean).join(' · ')}
          </Text>
          {access && <Access {...access} />}
        </View>
      </View>
      {file.viewedAt === null && <View role="img" aria-label="Not opened yet" style={styles.unopened} />}
    </Pressable>
  );
}

function Access({ scope, short }: AccessBadge) {
  const { c } = useTheme();
  const styles = useStyles();
  // Every scope but 'workspace' counts as closed, so a newly added one gets the lock and the
  // warning colours unless it is told apart here.
  const closed = scope !== 'workspace';
  return (
    <View style={[styles.badge, closed && styles.closed]}>
      {closed && <Icon name="lock" size={10} color={c.warningText} />}
      <Text numberOfLines={1} style={[styles.badgeText, closed && styles.closedText]}>
        {short}
      </Text>
    </View>
  );
}

/**
 * In the details line the uploader text doesn't shrink but stops at 60% of the width, so a long
 * badge is cut first. The dot's radius of 3.5 is half its side of 7, which makes it round.
 */
const useStyles = createStyles((c) => ({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 4 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 19, fontWeight: '600', color: c.textStrong },
  details: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  from: { ...type.small, flexShrink: 0, maxWidth: '60%', color: c.textFaint },
  badge: {
    flexShrink: 1,
    minHeight: 19,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 7,
    borderWidth: 1,
    borderRadius: radius.sm,
    borderColor: c.surfaceSunken,
    backgroundColor: c.surfaceSunken,
  },
  closed: { borderColor: c.warningLine, backgroundColor: c.warningSoft },
  badgeText: { ...type.meta, fontSize: 11, flexShrink: 1, color: c.textMuted },
  closedText: { color: c.warningText },
  unopened: { width: 7, height: 7, borderRadius: 3.5, backgroundColor: c.textStrong },
}));
