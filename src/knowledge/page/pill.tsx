/*
 * Draws small rounded labels for pages and facts, and turns a page's room and project into one
 * such label. The tone changes the colours or puts a "#" in front, and the text is cut to one
 * line.
 */
import { Text, View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';

interface PillProps {
  /**
   * Given without the "#": with the tone "tag", the text "tea" is shown as "#tea".
   */
  text: string;
  /** "tag" puts "#" before the word; "gold" is for what waits for somebody. */
  tone?: 'quiet' | 'tag' | 'gold';
  icon?: IconName;
}

/** A short remark on a page or a fact. */
export function Pill({ text, tone = 'quiet', icon }: PillProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={[styles.pill, tone === 'gold' && styles.gold]}>
      {icon && <Icon name={icon} size={12} color={c.textMuted} />}
      <Text numberOfLines={1} style={[styles.text, tone === 'gold' && styles.goldText]}>
        {tone === 'tag' ? `#${text}` : text}
      </Text>
    </View>
  );
}

interface PageScopeProps {
  roomId: string | null;
  projectId: string | null;
}

/** Who sees a page, when not everybody does. */
export function PageScope({ roomId, projectId }: PageScopeProps) {
  // Hooks have to run on every render, so the lookup stands before the early returns. Without a
  // room it asks for the empty id, and the result isn't used.
  const room = useWorkspaceValue(({ state }) => state.conversations.get(roomId ?? ''));
  // A project outranks a room: a page with both shows "Project" alone.
  if (projectId) return <Pill icon="lock" text="Project" />;
  if (!roomId) return null;
  // A room that the workspace doesn't know still gets a pill, with the hash icon and the words "a
  // room", so the page doesn't look open to everybody.
  return <Pill icon={room?.private ? 'lock' : 'hash'} text={room?.name ?? 'a room'} />;
}

const useStyles = createStyles((c) => ({
  pill: {
    minHeight: 24,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    paddingVertical: 2,
    paddingHorizontal: 9,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: 'transparent',
    backgroundColor: c.surfaceSunken,
  },
  gold: { borderColor: c.warningLine, backgroundColor: c.warningSoft },
  text: { ...type.meta, flexShrink: 1, color: c.textMuted },
  goldText: { color: c.warningText },
}));
