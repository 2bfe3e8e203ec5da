/*
 * Builds the parts of lists: framed groups of actions, section headings and rows with a face, a
 * name and a time. ActionList frames all its entries at once, while GroupedRow draws one slice of
 * the same frame for each entry. Action and Row both prepare their content first, then wrap it in
 * a Pressable or, when there is nothing to press, in a plain View. The shared stylesheet keeps
 * frames, lines and text alike between them.
 */
import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../icon';
import { Pressable } from '../pressable';
import { createStyles, useTheme } from '../theme';
import { type Colours, fonts, type } from '../tokens';
import { Check } from './choice';
import { Words } from './text';

/** A group of actions, with a line between them. */
export function ActionList({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const styles = useStyles();
  // toArray flattens nested arrays, drops null, undefined and booleans, and gives each element a
  // key; the filter also takes out 0 and empty strings. With false, null, one action and an array
  // of two, 3 entries remain and 2 lines are drawn. A fragment counts as one entry, and so does a
  // component that renders nothing, which would still get its line.
  const entries = Children.toArray(children).filter(Boolean);
  // An empty frame would show as a stray border, so without entries nothing is drawn.
  if (entries.length === 0) return null;
  return (
    <View style={[styles.actions, style]}>
      {entries.map((entry, index) => (
        <Fragment key={isValidElement(entry) ? entry.key : index}>
          {index > 0 && <View style={styles.separator} />}
          {entry}
        </Fragment>
      ))}
    </View>
  );
}

interface GroupedRowProps {
  /**
   * The caller tells the place of the entry, since a row can't see its neighbours. The first draws
   * the top edge, the last the bottom edge, and a single entry needs both to be true for a closed
   * frame. Every row but the first brings the line above itself.
   */
  first: boolean;
  last: boolean;
  children: ReactNode;
}

/** The same group for a long list, which draws one entry at a time. */
export function GroupedRow({ first, last, children }: GroupedRowProps) {
  const styles = useStyles();
  return (
    <View style={[styles.grouped, first && styles.groupStart, last && styles.groupEnd]}>
      {!first && <View style={styles.separator} />}
      {children}
    </View>
  );
}

export type ActionTone = 'danger' | 'agent';

interface ActionProps {
  icon?: IconName;
  /** Stands in place of the icon. */
  lead?: ReactNode;
  label: ReactNode;
  sub?: ReactNode;
  onPress?: () => void;
  tone?: ActionTone;
  /**
   * Comes after the text and before the check mark and the chevron; these can all be shown
   * together.
   */
  trail?: ReactNode;
  /** Makes the entry a choice, with a mark that shows whether it is picked. */
  checked?: boolean;
  chevron?: boolean;
  minHeight?: number;
  disabled?: boolean;
}

/**
 * Leaving checked out and passing false are different: undefined makes a plain button without a
 * mark, false a checkbox that isn't picked. The icon is drawn only if lead is null or undefined.
 * The danger tone colours both icon and label, the agent tone only the icon.
 */
export function Action({
  icon,
  lead,
  label,
  sub,
  onPress,
  tone,
  trail,
  checked,
  chevron,
  minHeight = 52,
  disabled = false,
}: ActionProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Shared by both wrappers below, so an entry keeps its shape whether or not it can be pressed.
  // Text under the label brings vertical padding of 10, because two texts could otherwise fill
  // minHeight up to the edges.
  const look = [styles.action, { minHeight }, sub ? styles.actionWithSub : null, disabled && styles.dimmed];
  const content = (
    <>
      {lead ?? (icon && <Icon name={icon} size={19} color={actionInk(tone, c)} />)}
      <View style={styles.actionText}>
        <Words lines={2} style={[styles.actionLabel, tone === 'danger' && styles.actionDanger]}>
          {label}
        </Words>
        {sub ? (
          <Words lines={2} style={styles.actionSub}>
            {sub}
          </Words>
        ) : null}
      </View>
      {trail}
      {checked !== undefined && <Check on={checked} />}
      {chevron && <Icon name="chevron-right" size={17} color={c.textMuted} />}
    </>
  );
  // Without a handler the entry has no role and no checked state for a screen reader, even if a
  // mark is drawn.
  if (!onPress) return <View style={look}>{content}</View>;
  return (
    <Pressable
      role={checked === undefined ? 'button' : 'checkbox'}
      aria-checked={checked}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [look, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

function actionInk(tone: ActionTone | undefined, c: Colours): string {
  if (tone === 'danger') return c.dangerText;
  return tone === 'agent' ? c.agentInk : c.textMuted;
}

interface SectionHeadProps {
  title: string;
  action?: string;
  onAction?: () => void;
  actionIcon?: IconName;
  style?: StyleProp<ViewStyle>;
}

export function SectionHead({ title, action, onAction, actionIcon = 'plus', style }: SectionHeadProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // A chevron points onward and so follows the words; any other icon, such as the default plus,
  // stands before them. The action appears only if it has both a text and a handler.
  const onward = actionIcon === 'chevron-right';
  return (
    <View style={[styles.head, style]}>
      <Text role="heading" aria-level={2} style={styles.headTitle}>
        {title}
      </Text>
      {action && onAction && (
        <Pressable role="button" hitSlop={8} onPress={onAction} style={styles.headAction}>
          {!onward && <Icon name={actionIcon} size={15} color={c.textMuted} />}
          <Text style={styles.headActionText}>{action}</Text>
          {onward && <Icon name={actionIcon} size={14} color={c.textMuted} />}
        </Pressable>
      )}
    </View>
  );
}

interface RowProps {
  lead?: ReactNode;
  name: ReactNode;
  time?: string;
  sub?: ReactNode;
  trail?: ReactNode;
  /**
   * Makes the time bolder and darker and gives the second line a stronger colour; the name looks
   * the same either way.
   */
  unread?: boolean;
  compact?: boolean;
  onPress?: () => void;
  onLongPress?: () => void;
  chevron?: boolean;
  /** A line above the row, from where its text starts. */
  divider?: boolean;
}

/** One entry of a list: a face, a name with a time, and a line below. */
export function Row({
  lead,
  name,
  time,
  sub,
  trail,
  unread,
  compact,
  onPress,
  onLongPress,
  chevron,
  divider,
}: RowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // The compact form lowers the minimum height from 60 to 48 and the room for the lead from 40 to
  // 28. The divider has to change along with it to stay in line with the text.
  const look = [styles.row, compact && styles.rowCompact];
  const content = (
    <>
      {divider && <View style={[styles.divider, compact && styles.dividerCompact]} />}
      {lead != null && <View style={[styles.rowLead, compact && styles.rowLeadCompact]}>{lead}</View>}
      <View style={styles.rowText}>
        <View style={styles.rowTop}>
          <View style={styles.rowName}>
            <Words lines={1} style={styles.rowNameText}>
              {name}
            </Words>
          </View>
          {time ? <Text style={[styles.rowTime, unread && styles.rowTimeUnread]}>{time}</Text> : null}
        </View>
        {sub ? (
          <View style={styles.rowSub}>
            <Words lines={1} style={[styles.rowSubText, unread && styles.rowSubUnread]}>
              {sub}
            </Words>
          </View>
        ) : null}
      </View>
      {trail}
      {chevron && <Icon name="chevron-right" size={18} color={c.textFaint} />}
    </>
  );
  // One handler is enough to make the row pressable. With only a long press it reacts to touch but
  // gets no button role, because a plain press does nothing.
  if (!onPress && !onLongPress) return <View style={look}>{content}</View>;
  return (
    <Pressable
      role={onPress && 'button'}
      onPress={onPress}
      onLongPress={onLongPress}
      style={({ pressed }) => [look, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  );
}

/**
 * The divider's left offsets are sums of other values here: padding 16, lead 40 and gap 12 make
 * 68, and with the compact lead of 28 they make 56. Change one of these and the offset must
 * follow. The divider is positioned absolutely, so it adds no height to its row, unlike the
 * separator, which takes 1 between grouped entries. GroupStart and groupEnd repeat the radius of
 * 16 from actions, so that both kinds of group look the same.
 */
const useStyles = createStyles((c) => ({
  pressed: { backgroundColor: c.surfaceHover },
  dimmed: { opacity: 0.4 },

  actions: {
    borderRadius: 16,
    borderWidth: 1,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  grouped: {
    borderLeftWidth: 1,
    borderRightWidth: 1,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  groupStart: { borderTopWidth: 1, borderTopLeftRadius: 16, borderTopRightRadius: 16 },
  groupEnd: { borderBottomWidth: 1, borderBottomLeftRadius: 16, borderBottomRightRadius: 16 },
  separator: { height: 1, backgroundColor: c.lineFaint },
  action: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 16 },
  actionWithSub: { paddingVertical: 10 },
  actionText: { flex: 1, gap: 3 },
  actionLabel: {
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 19.5,
    fontWeight: '500',
    color: c.textStrong,
  },
  actionDanger: { color: c.dangerText },
  actionSub: { ...type.meta, color: c.textFaint },

  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: 10,
    paddingHorizontal: 16,
    paddingBottom: 6,
  },
  headTitle: { ...type.label, color: c.textFaint, flexShrink: 1 },
  headAction: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  headActionText: { fontFamily: fonts.sans, fontSize: 13, fontWeight: '500', color: c.textMuted },

  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  rowCompact: { minHeight: 48 },
  divider: { position: 'absolute', top: 0, left: 68, right: 0, height: 1, backgroundColor: c.lineFaint },
  dividerCompact: { left: 56 },
  rowLead: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  // Some pictures are larger, and start where all the others do.
  rowLeadCompact: { width: 'auto', minWidth: 28, height: 28 },
  rowText: { flex: 1, gap: 3 },
  rowTop: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  rowName: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6 },
  rowNameText: {
    flex: 1,
    fontFamily: fonts.sans,
    fontSize: 16,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  rowTime: { ...type.meta, color: c.textFaint },
  rowTimeUnread: { color: c.textStrong, fontWeight: '600' },
  rowSub: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  rowSubText: { flex: 1, fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, color: c.textMuted },
  rowSubUnread: { color: c.textBody },
}));
