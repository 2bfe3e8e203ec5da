/*
 * Draws the rows of the overview's list, one component for a page and one for a person. Each gets
 * its record from the caller, looks up in the workspace what the record can't tell, such as
 * whether the person is the member themselves, and opens a screen when pressed. They share one set
 * of styles, so a change to `pressed` or `excerpt` shows in both.
 */
import { Text, View } from 'react-native';
import type { KnowledgePageRow } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Badge } from '#/ui/controls/marks';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { pagePath } from '../page/openSlug';
import { encoded } from '../text/encoded';

/**
 * A badge needs a count above zero: a page with `dueEntries` 2 and `pendingProposals` 0 shows "2
 * due" and no second badge.
 */
export function PageRow({ page }: { page: KnowledgePageRow }) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const { kind, title, roomId, dueEntries, pendingProposals, excerpt, tags, updatedAt } = page;
  // The index goes by a fixed name in the list, whatever its `title` says.
  const isIndex = kind === 'index';
  // The excerpt is tested with a ternary because `&&` would leave an empty string outside a
  // `Text`, which React Native rejects. Tags bring their own separator: `ops` and `hr` give "#ops
  // #hr · " before the date, and without tags the line begins at "Updated".
  return (
    <Pressable
      role="button"
      onPress={() => openScreen(pagePath(page))}
      style={({ pressed }) => [styles.page, pressed && styles.pressed]}
    >
      <View style={styles.top}>
        {isIndex && <Icon name="book-open" size={17} color={c.textMuted} />}
        <Text numberOfLines={1} style={styles.title}>
          {isIndex ? 'The Index' : title}
        </Text>
        {roomId && <RoomLock roomId={roomId} />}
        {dueEntries > 0 && <Badge tone="warning">{dueEntries} due</Badge>}
        {pendingProposals > 0 && <Badge>{pendingProposals} proposed</Badge>}
      </View>
      {excerpt ? (
        <Text numberOfLines={2} style={styles.excerpt}>
          {excerpt}
        </Text>
      ) : null}
      <Text numberOfLines={1} style={styles.meta}>
        {tags.length > 0 && `${tags.map((tag) => `#${tag}`).join(' ')} · `}
        Updated {formatDay(updatedAt, today)}
      </Text>
    </Pressable>
  );
}

/** Only that room's members see the page. */
function RoomLock({ roomId }: { roomId: string }) {
  const { c } = useTheme();
  // The lock takes the warning colour when the workspace's state holds this room among its
  // conversations, and is faint otherwise.
  const known = useWorkspaceValue(({ state }) => state.conversations.has(roomId));
  return (
    <View role="img" aria-label="For one room">
      <Icon name="lock" size={14} color={known ? c.warningText : c.textFaint} />
    </View>
  );
}

interface PersonRowProps {
  person: Member;
  /** Where their bio begins. */
  excerpt: string | undefined;
}

export function PersonRow({ person, excerpt }: PersonRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { id, displayName, handle, photoUrl } = person;
  // Compared by id, so somebody with the same display name isn't marked as "you".
  const own = useWorkspaceValue(({ me }) => me.id === id);
  // A missing excerpt and an empty one are treated alike: both show "No bio yet", in the faint
  // colour.
  return (
    <Pressable
      role="button"
      onPress={() => openScreen(`/knowledge/bio/${encoded(id)}`)}
      style={({ pressed }) => [styles.person, pressed && styles.pressed]}
    >
      <Avatar name={displayName} handle={handle} photo={photoUrl} size={36} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {displayName}
          {own && <Text style={styles.faint}> · you</Text>}
        </Text>
        <Text numberOfLines={2} style={[styles.excerpt, !excerpt && styles.faint]}>
          {excerpt || 'No bio yet'}
        </Text>
      </View>
      <Icon name="chevron-right" size={17} color={c.textFaint} />
    </Pressable>
  );
}

/**
 * `title` may shrink, so a long one is cut short before it pushes the lock and the badges out of
 * the row. `faint` sets only weight and colour: inside a name it inherits the font and size, and
 * listed after `excerpt` it wins over that colour.
 */
const useStyles = createStyles((c) => ({
  page: { gap: 4, paddingVertical: 12, paddingHorizontal: 16 },
  pressed: { backgroundColor: c.surfaceHover },
  top: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  title: { flexShrink: 1, fontFamily: fonts.sans, fontSize: 16, fontWeight: '600', color: c.textStrong },
  excerpt: { ...type.body, lineHeight: 20, color: c.textMuted },
  meta: { ...type.meta, color: c.textFaint },
  person: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10, paddingHorizontal: 16 },
  words: { flex: 1, gap: 1 },
  name: { fontFamily: fonts.sans, fontSize: 15.5, fontWeight: '600', color: c.textStrong },
  faint: { fontWeight: '400', color: c.textFaint },
}));
