/*
 * Draws the floating tab bar and turns gestures on it into navigator events. The bar goes through
 * the navigator's routes, looks each up in a fixed table and hands a tab its look and its two
 * handlers. A press first emits an event that a screen may prevent, and only then navigates; on
 * the agents tab, a press while it is selected or a long press asks an agent instead. One spring
 * is shared by the capsule, the pills and the icons, so that they move together when the selection
 * changes width.
 */
import type { BottomTabBarProps } from 'expo-router/js-tabs';
import { CommonActions } from 'expo-router/react-navigation';
import { useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, Text, View } from 'react-native';
import { useKeyboardState } from 'react-native-keyboard-controller';
import Animated, {
  FadeIn,
  FadeOut,
  LinearTransition,
  ReduceMotion,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { tapFeedback } from '#/platform/haptics';
import { useLoop } from './animations';
import { AgentMark } from './glyphs';
import { Icon, type IconName } from './icon';
import { useReducedMotion } from './motion';
import { Pressable } from './pressable';
import { useTheme } from './theme';
import { fonts, palette } from './tokens';

/**
 * Keyed by route name. A route without an entry here gets no tab, so a new screen stays out of the
 * bar until it is added.
 */
const TABS: Record<string, { icon: IconName; label: string }> = {
  home: { icon: 'house', label: 'Home' },
  activity: { icon: 'bell', label: 'Activity' },
  agents: { icon: 'agent', label: 'Agents' },
  you: { icon: 'circle-user-round', label: 'You' },
};

export const CAPSULE_HEIGHT = 60;
/**
 * The capsule and the row of tabs both take this elevation; if only the capsule had it, Android
 * would draw it over the tabs.
 */
const RAISED = 14;

/** The space that a scrolling screen under the tabs leaves below its content. */
export function useTabBarClearance(): number {
  const insets = useSafeAreaInsets();
  // With a bottom inset of 34 this gives 34 + 60 + 20 = 114; without an inset the floor of 12
  // applies, and it gives 92.
  return Math.max(insets.bottom, 12) + CAPSULE_HEIGHT + 20;
}

/**
 * 0 and an empty string count as no badge, both in the drawing and in the spoken label.
 */
type Badge = number | string;

interface CapsuleTabBarProps extends Pick<BottomTabBarProps, 'state' | 'navigation'> {
  /** By the tab's name. */
  badges?: Partial<Record<string, Badge>>;
  /** Whether an agent is at work. */
  working?: boolean;
  /** Asks an agent in private. */
  onAsk?: () => void;
}

export function CapsuleTabBar({
  state,
  navigation,
  badges = {},
  working = false,
  onAsk,
}: CapsuleTabBarProps) {
  const { dark } = useTheme();
  const insets = useSafeAreaInsets();
  const { spring, place } = useSpring();
  // Picks out one boolean, so the bar is concerned with whether the keyboard shows and not with
  // its other details.
  const typing = useKeyboardState((keyboard) => keyboard.isVisible);
  // This return has to stay below the hooks above, which React needs to run in the same order on
  // each draw.
  if (typing) return null;

  return (
    <View style={[styles.holder, { bottom: Math.max(insets.bottom - 6, 12) }]}>
      <View>
        {/* Behind the tabs, not around them: a browser stretches what is inside a view that changes its size. */}
        <Animated.View layout={spring} style={[styles.capsule, dark && styles.darkCapsule]} />
        <View role="tablist" onLayout={place} style={styles.tabs}>
          {state.routes.map((route, index) => {
            // Skipped routes still count in the index, so it can be compared with state.index,
            // which counts over all routes.
            const tab = TABS[route.name];
            if (!tab) return null;
            const selected = index === state.index;
            // Undefined for the other tabs and when no onAsk is given; both handlers below rely on
            // that to do nothing more.
            const ask = route.name === 'agents' ? onAsk : undefined;

            const press = () => {
              // Emitted for the selected tab too, so that a screen can react to a press on its own
              // tab. The dispatch below depends on the answer.
              const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
              if (selected) {
                // Asking doesn't look at defaultPrevented; only the change of tabs can be held
                // back.
                ask?.();
              } else if (!event.defaultPrevented) {
                tapFeedback('selection');
                // The target addresses the action to this very navigator by its state's key,
                // rather than leaving it to whichever navigator would handle it first.
                navigation.dispatch({ ...CommonActions.navigate(route), target: state.key });
              }
            };
            const longPress = () => {
              navigation.emit({ type: 'tabLongPress', target: route.key });
              // Without something to ask, a long press ends with the event and gives no haptic
              // feedback.
              if (!ask) return;
              tapFeedback('light');
              ask();
            };

            return (
              <Tab
                key={route.key}
                {...tab}
                spring={spring}
                selected={selected}
                badge={badges[route.name]}
                working={working && route.name === 'agents'}
                hint={route.name === 'agents' ? 'Long-press to ask an agent privately' : undefined}
                onPress={press}
                onLongPress={longPress}
              />
            );
          })}
        </View>
      </View>
    </View>
  );
}

/**
 * The label serves twice: it is spoken for each tab, but drawn only on the selected one. The
 * spring is undefined while changes of size should happen at once.
 */
interface TabProps {
  icon: IconName;
  label: string;
  hint?: string;
  spring: LinearTransition | undefined;
  selected: boolean;
  badge?: Badge;
  working: boolean;
  onPress: () => void;
  onLongPress: () => void;
}

/**
 * The selected tab is wider, as it adds its label and more padding, and it hides its badge and its
 * working dot. The count isn't lost to a screen reader: with the label 'Activity' and a badge of 3
 * it still says "Activity, 3 new".
 */
function Tab({ icon, label, hint, spring, selected, badge, working, onPress, onLongPress }: TabProps) {
  // Dark ink for the selected tab's bright pill, light ink for the dark capsule behind the others.
  const ink = selected ? palette.ink950 : palette.ink300;
  return (
    <Pressable
      role="tab"
      aria-label={badge ? `${label}, ${badge} new` : label}
      accessibilityHint={hint}
      aria-selected={selected}
      holdLabel={hint ? 'Ask an agent privately' : null}
      delayLongPress={320}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[styles.tab, selected && styles.selectedTab]}
    >
      <Animated.View layout={spring} style={[styles.pill, selected && styles.selectedPill]} />
      <Animated.View layout={spring}>
        {icon === 'agent' ? (
          <AgentMark size={21} color={ink} />
        ) : (
          <Icon name={icon} size={21} color={ink} strokeWidth={selected ? 2.2 : 2} />
        )}
        {badge && !selected ? (
          <View style={styles.corner}>
            <View style={styles.badge}>
              <Text style={styles.badgeText}>{badge}</Text>
            </View>
          </View>
        ) : null}
        {working && !selected && <WorkingDot />}
      </Animated.View>
      {selected && <TabLabel>{label}</TabLabel>}
    </Pressable>
  );
}

function TabLabel({ children }: { children: string }) {
  // With reduced motion the label comes and goes at once. Otherwise it waits 60 ms, fades in over
  // 180 ms and leaves within 90 ms.
  const still = useReducedMotion();
  return (
    <Animated.Text
      numberOfLines={1}
      entering={still ? undefined : FadeIn.duration(180).delay(60).reduceMotion(ReduceMotion.Never)}
      exiting={still ? undefined : FadeOut.duration(90).reduceMotion(ReduceMotion.Never)}
      style={styles.label}
    >
      {children}
    </Animated.Text>
  );
}

/** The bar changes its size softly. A bar that was hidden has no size yet, and would fly in from a corner. */
function useSpring() {
  const still = useReducedMotion();
  // Starts out false, so the first layout is taken without a spring. Only once a layout with a
  // width has been reported do later changes move softly.
  const [placed, setPlaced] = useState(false);
  const spring = LinearTransition.springify().damping(18).stiffness(220).mass(0.8);
  return {
    spring: placed && !still ? spring.reduceMotion(ReduceMotion.Never) : undefined,
    // A layout of width 0 switches the spring off again, so the next real size is also taken at
    // once.
    place: ({ nativeEvent }: LayoutChangeEvent) => setPlaced(nativeEvent.layout.width > 0),
  };
}

/** Says on the agents tab that one of them is at work. */
function WorkingDot() {
  const still = useReducedMotion();
  const fading = useLoop(!still, { duration: 700, reverse: true });
  // At a loop value of 0 the dot is full; at 1 its opacity is 1 - 0.65 = 0.35 and its scale 0.87.
  const pulsing = useAnimatedStyle(() => ({
    opacity: 1 - fading.get() * 0.65,
    transform: [{ scale: 1 - fading.get() * 0.13 }],
  }));
  return <Animated.View style={[styles.workingDot, pulsing]} />;
}

/**
 * The holder spans the screen's width, so its 'box-none' lets touches beside the capsule through
 * to the screen below. The radii follow the heights: 30 is half of the capsule's 60, and 23 half
 * of a tab's 46, which keeps the ends round.
 */
const styles = StyleSheet.create({
  holder: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  tabs: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    height: CAPSULE_HEIGHT,
    paddingHorizontal: 8,
    // The capsule is raised, and a phone would draw it above tabs that aren't.
    elevation: RAISED,
  },
  capsule: {
    ...StyleSheet.absoluteFill,
    borderRadius: 30,
    backgroundColor: palette.ink900,
    shadowColor: palette.ink950,
    shadowOpacity: 0.28,
    shadowRadius: 18,
    shadowOffset: { width: 0, height: 10 },
    elevation: RAISED,
  },
  darkCapsule: { borderWidth: 1, borderColor: 'rgba(255,255,255,0.10)' },
  tab: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    height: 46,
    minWidth: 52,
  },
  selectedTab: { paddingHorizontal: 18 },
  pill: { ...StyleSheet.absoluteFill, borderRadius: 23 },
  selectedPill: { backgroundColor: palette.signal400 },
  label: { fontFamily: fonts.sans, fontSize: 15, fontWeight: '600', color: palette.ink950 },
  // A phone lets nothing float that is wider than what it floats on, and two digits are.
  corner: {
    position: 'absolute',
    top: -7,
    right: -9,
    width: 48,
    alignItems: 'flex-end',
    pointerEvents: 'none',
  },
  badge: {
    // 16 points within a border that looks cut out of the capsule.
    minWidth: 20,
    height: 20,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 2,
    borderColor: palette.ink900,
    backgroundColor: palette.signal400,
  },
  badgeText: { fontFamily: fonts.mono, fontSize: 9.5, fontWeight: '700', color: palette.ink950 },
  workingDot: {
    position: 'absolute',
    top: -3,
    right: -4,
    width: 7,
    height: 7,
    borderRadius: 4,
    backgroundColor: palette.signal400,
  },
});
