/*
 * Draws the heads of screens: a bar with a back button, a title and optional extras, a room's name
 * made to go into that bar, and a large title. Both heads add the top inset to their padding, so
 * their background reaches under the status bar while the content stays below it. Open and locked
 * room names share the bar's title style, and differ in the mark before them.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Words } from './controls/text';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { createStyles, useTheme } from './theme';
import { fonts, serif, type } from './tokens';

interface NavBarProps {
  onBack?: () => void;
  title?: ReactNode;
  /**
   * Without it, or with an empty string, the second line is left out and takes no room.
   */
  sub?: ReactNode;
  /** Stands before the title, such as a face. */
  lead?: ReactNode;
  /** Stand at the right end. */
  actions?: ReactNode;
  /** Makes the title a button. */
  onTitle?: () => void;
  backIcon?: IconName;
}

/** The bar of pushed screens. */
export function NavBar({
  onBack,
  title,
  sub,
  lead,
  actions,
  onTitle,
  backIcon = 'chevron-left',
}: NavBarProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // Built once because it goes into one of two wrappers below: a button when the title can be
  // pressed, otherwise a view that counts as a single heading.
  const heading = (
    <>
      {lead}
      <View style={styles.titles}>
        <Words lines={1} style={styles.title}>
          {title}
        </Words>
        {sub ? (
          <View style={styles.sub}>
            <Words lines={1} style={styles.subText}>
              {sub}
            </Words>
          </View>
        ) : null}
      </View>
    </>
  );

  // The heading takes the width that is left over, which pushes the actions to the right end. Its
  // least height equals the back button's, so with an inset of 47 the bar is at least 100 high:
  // 47, 44, 8 of padding and 1 of border.
  return (
    <View style={[styles.bar, { paddingTop: insets.top }]}>
      <Pressable
        role="button"
        aria-label="Back"
        hitSlop={6}
        onAndOn
        onPress={onBack}
        style={({ pressed }) => [styles.back, pressed && styles.pressed]}
      >
        <Icon name={backIcon} size={26} color={c.textStrong} />
      </Pressable>
      {onTitle ? (
        <Pressable
          role="button"
          onPress={onTitle}
          style={({ pressed }) => [styles.heading, pressed && styles.pressed]}
        >
          {heading}
        </Pressable>
      ) : (
        <View role="heading" accessible style={styles.heading}>
          {heading}
        </View>
      )}
      {actions ? <View style={styles.actions}>{actions}</View> : null}
    </View>
  );
}

/** A room's name as a bar's title. */
export function RoomTitle({ name, locked }: { name: string; locked?: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  // The label says in words what the lock shows: a room named design becomes "design, private
  // room". The name may shrink, which a React Native child doesn't do by default, so a long one is
  // shortened instead of running past the edge.
  if (locked) {
    return (
      <View role="img" aria-label={`${name}, private room`} style={styles.locked}>
        <Icon name="lock" size={15} color={c.warningText} />
        <Text numberOfLines={1} style={[styles.title, styles.lockedName]}>
          {name}
        </Text>
      </View>
    );
  }
  // The hash sits inside the same Text as the name, so the two flow as one line and are shortened
  // as one.
  return (
    <Text numberOfLines={1} style={styles.title}>
      <Text style={styles.hash}>#</Text>
      {name}
    </Text>
  );
}

/** The head of the tab screens. */
export function LargeTitle({ title, action }: { title: string; action?: ReactNode }) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // The row has a fixed height, so the head is equally high with or without an action: 109 for an
  // inset of 47, from 47, 52 and 10 of padding.
  return (
    <View style={[styles.large, { paddingTop: insets.top }]}>
      <View style={styles.largeRow}>
        <Text role="heading" style={styles.largeTitle}>
          {title}
        </Text>
        {action}
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    paddingBottom: 8,
    zIndex: 5,
    borderBottomWidth: 1,
    borderBottomColor: c.lineFaint,
    backgroundColor: c.surfaceRoom,
  },
  back: { width: 44, height: 44, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  pressed: { backgroundColor: c.surfaceHover },
  heading: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 44,
    borderRadius: 10,
  },
  titles: { flex: 1 },
  title: { ...serif(21, 1.15, -0.015), color: c.textStrong },
  sub: { marginTop: 3 },
  subText: { ...type.meta, color: c.textFaint },
  actions: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  hash: { fontFamily: fonts.mono, fontSize: 17, color: c.textFaint },
  locked: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  lockedName: { flexShrink: 1 },
  large: { paddingHorizontal: 16, paddingBottom: 10, backgroundColor: c.surfaceRoom },
  largeRow: { height: 52, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  largeTitle: { ...serif(32, 1, -0.025), color: c.textStrong, flexShrink: 1 },
}));
