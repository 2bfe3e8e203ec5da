/*
 * Draws an app as a row that opens its page when pressed. Below the name and description stands
 * one line of facts, put together from the app's record, its conversation's name and today's date.
 * An app with a version that waits for this person is set apart by its colours and by the first of
 * those facts.
 */
import { Text, View } from 'react-native';
import type { WorkspaceApp } from '#/core/records/integrations';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useRoomName } from '../roomName';
import { waitsForYou } from './apps';
import { AppTile } from './appTile';
import { releaseLabel } from './release';

export function AppRow({ app }: { app: WorkspaceApp }) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const place = useRoomName(app.roomId);
  const waits = waitsForYou(app);
  // Facts that are false, undefined or empty are dropped before the rest is joined, so no dot is
  // left over: without a waiting version and a place, the line holds just the release and the day.
  const facts = [
    waits && 'A new version waits for you',
    place,
    releaseLabel(app),
    formatDay(app.updatedAt, today),
  ];
  // The waiting colour wins over the pressed one, so a waiting row looks the same under the
  // finger. The id is encoded, since a slash in it would otherwise split the path.
  return (
    <Pressable
      role="button"
      onPress={() => openScreen(`/apps/${encodeURIComponent(app.id)}`)}
      style={({ pressed }) => [styles.row, waits ? styles.waiting : pressed && styles.pressed]}
    >
      <AppTile icon={app.icon} size={44} />
      <View style={styles.words}>
        <View style={styles.head}>
          <Text numberOfLines={1} style={styles.name}>
            {app.name}
          </Text>
          {app.pinned && <Icon name="pin" size={12} color={c.textFaint} />}
        </View>
        {app.description ? (
          <Text numberOfLines={2} style={styles.description}>
            {app.description}
          </Text>
        ) : null}
        <Text style={[styles.facts, waits && styles.waitingFacts]}>{facts.filter(Boolean).join(' · ')}</Text>
      </View>
      <Icon name="chevron-right" size={17} color={c.textMuted} />
    </Pressable>
  );
}

/**
 * Only the name may shrink in the head, which keeps the pin in view beside a long one.
 */
const useStyles = createStyles((c) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  pressed: { backgroundColor: c.surfaceHover },
  waiting: { backgroundColor: c.warningSoft },
  words: { flex: 1, minWidth: 0, gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: {
    flexShrink: 1,
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  description: { ...type.small, color: c.textMuted },
  facts: { ...type.meta, color: c.textFaint },
  waitingFacts: { color: c.warningText },
}));
