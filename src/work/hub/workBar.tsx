/*
 * Draws the strip of tabs for the member, the team, the joined projects and those only listed, and
 * keeps the selected one in view. Which tab is on follows from `scope` and `peek` alone, so a
 * press only calls back. Each tab measures itself, and the one that is on reports its place to the
 * bar, which then scrolls it to the middle. That takes two steps because a tab may be laid out
 * before or after it is selected.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Text } from 'react-native';
import type { Project } from '#/core/records/work';
import { ScrollView } from '#/platform/scrollView';
import { useWindowSize } from '#/platform/windowSize';
import { GradualRows } from '#/ui/gradualRows';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { Waiting } from '#/ui/waiting';
import { ProjectTile } from '../pieces/projectTile';
import { needYou } from '../rules/needs';
import type { Scope } from '../rules/scope';

interface WorkBarProps {
  scope: Scope;
  /** Those that the member is in. */
  projects: readonly Project[];
  /** Those that the member may only look at from outside. */
  listed: readonly Project[];
  /** The project that is looked at from outside. */
  peek: string | null;
  /** How many things wait on the member. */
  needsYou: number;
  onScope: (scope: Scope) => void;
  onPeek: (projectId: string) => void;
  onNewProject: () => void;
}

/** Chooses whose tasks are shown. The tab that is on stays in view. */
export function WorkBar({
  scope,
  projects,
  listed,
  peek,
  needsYou,
  onScope,
  onPeek,
  onNewProject,
}: WorkBarProps) {
  const styles = useStyles();
  const { width } = useWindowSize();
  const strip = useRef<ScrollView>(null);
  // A peek wins over the scope, so the scope's tab goes off while a listed project is looked at.
  // The prefixes keep the two kinds of project tab apart.
  const selected = peek ? `peek:${peek}` : scope;
  // Place of the tab that was last reported as on. It stays undefined until the first layout, and
  // the strip does not scroll before that.
  const [place, setPlace] = useState<{ x: number; width: number }>();
  // Centres the tab. In a window 400 wide, a tab at 300 that is 100 wide gives 300 - 150 = 150,
  // which puts its middle at 200. A tab at 10 would give -140, so it is held at 0. A new window
  // width centres it again.
  useEffect(() => {
    if (place) strip.current?.scrollTo({ x: Math.max(0, place.x - (width - place.width) / 2) });
  }, [place, width]);
  // The key must be written just as in `selected`, or the tab never turns on. `setPlace` stays the
  // same function between renders, so passing it does not set off the effect in `Tab` each time.
  const tab = (key: string) => ({ on: key === selected, onPlace: setPlace });

  // The tab for a new project gets nothing from `tab()`, so it is never on and never reports a
  // place. It starts something and is not a scope.
  return (
    <ScrollView
      ref={strip}
      horizontal
      role="tablist"
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.tabs}
    >
      <Tab
        {...tab('you')}
        icon="inbox"
        label="For you"
        // Always there: Android would keep the last label of a tab that has none any more.
        spoken={needsYou > 0 ? `For you, ${needYou(needsYou)}` : 'For you'}
        trail={<Waiting count={needsYou} label={needYou(needsYou)} />}
        onPress={() => onScope('you')}
      />
      <Tab {...tab('team')} icon="users" label="Team" onPress={() => onScope('team')} />
      <GradualRows
        items={projects}
        keyOf={({ id }) => id}
        draw={({ id, name, state }) => (
          <Tab
            {...tab(`project:${id}`)}
            lead={<ProjectTile name={name} />}
            label={state === 'archived' ? `${name} (archived)` : name}
            onPress={() => onScope(`project:${id}`)}
          />
        )}
      />
      <Tab quiet icon="plus" label="New project" onPress={onNewProject} />
      {listed.length > 0 && <Text style={styles.caption}>Listed</Text>}
      <GradualRows
        items={listed}
        keyOf={({ id }) => id}
        draw={({ id, name }) => (
          <Tab
            quiet
            {...tab(`peek:${id}`)}
            lead={<ProjectTile name={name} />}
            label={name}
            onPress={() => onPeek(id)}
          />
        )}
      />
    </ScrollView>
  );
}

/**
 * `on` and `onPlace` are optional for tabs that only act as a button. `quiet` gives a fainter text
 * while the tab is off.
 */
interface TabProps {
  on?: boolean;
  quiet?: boolean;
  icon?: IconName;
  /** Stands in place of the icon. */
  lead?: ReactNode;
  label: string;
  /** What a screen reader says in place of the label. */
  spoken?: string;
  trail?: ReactNode;
  /** Called with the tab's place in the row while the tab is on. */
  onPlace?: (place: { x: number; width: number }) => void;
  onPress: () => void;
}

/**
 * `spoken` may be undefined, and then the visible label is what gets read.
 */
function Tab({ on = false, quiet, icon, lead, label, spoken, trail, onPlace, onPress }: TabProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Kept while the tab is off too. When it is turned on later, no new layout event need come, and
  // the stored place can be reported at once.
  const [place, setPlace] = useState<{ x: number; width: number }>();
  // Reports when the tab turns on and again when it moves or changes its width, for instance when
  // its label gets bold or a tab before it grows.
  useEffect(() => {
    if (on && place) onPlace?.(place);
  }, [on, place, onPlace]);
  // Being on beats `quiet`, so a listed project that is looked at is as strong as any other
  // selected tab.
  const ink = on ? c.textStrong : quiet ? c.textFaint : c.textMuted;
  return (
    <Pressable
      role="tab"
      aria-selected={on}
      aria-label={spoken}
      onLayout={({ nativeEvent: { layout } }) => setPlace({ x: layout.x, width: layout.width })}
      onPress={onPress}
      style={({ pressed }) => [styles.tab, on && styles.on, pressed && styles.pressed]}
    >
      {lead ?? (icon && <Icon name={icon} size={15} color={ink} />)}
      <Text numberOfLines={1} style={[styles.label, { color: ink }, on && styles.strong]}>
        {label}
      </Text>
      {trail}
    </Pressable>
  );
}

/**
 * The strip must not grow or shrink, since a scroll view would otherwise take a share of the
 * height that the tasks need. A tab is at most 210 wide and its label shrinks, so a long name is
 * cut short and leaves room for the icon and the trail. `pressed` comes after `on` in the tab's
 * style and so covers its background.
 */
const useStyles = createStyles((c) => ({
  strip: { flexGrow: 0, flexShrink: 0, borderBottomWidth: 1, borderBottomColor: c.lineFaint },
  tabs: { alignItems: 'center', gap: 2, paddingHorizontal: 10, paddingVertical: 6 },
  tab: {
    height: 36,
    maxWidth: 210,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 11,
    borderRadius: radius.lg,
  },
  on: { backgroundColor: c.surfaceSelected },
  pressed: { backgroundColor: c.surfaceHover },
  label: { fontFamily: fonts.sans, fontSize: 14, fontWeight: '500', flexShrink: 1 },
  strong: { fontWeight: '700' },
  caption: { ...type.label, color: c.textFaint, marginLeft: 12, marginRight: 4 },
}));
