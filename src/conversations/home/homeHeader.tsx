/*
 * Draws the band over the home list, which shrinks from a full header with search and connection
 * lines into one row. The list writes its offset to scrollY, and useCollapse derives every moving
 * style from that one number, so header and list can't drift apart. The heights at the top of the
 * file are the shared measure: headerHeights also gives the list its top padding, and restAt tells
 * it where to settle. Presses are handed to onOpen as the name of a sheet, or open a screen
 * directly.
 */
import { Text, View } from 'react-native';
import Animated, {
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { serverHost } from '#/core/server/address';
import { serverHas } from '#/core/server/features';
import { useSession } from '#/core/session/context';
import { plural } from '#/core/text/format';
import { type ConnectionState, useWorkspaceValue } from '#/core/workspace/context';
import { WorkspaceTile } from '#/ui/controls/avatar';
import { IconButton } from '#/ui/controls/button';
import { Count, Dot } from '#/ui/controls/marks';
import { Icon } from '#/ui/icon';
import { openScreen } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, serif, type } from '#/ui/tokens';
import type { HomeSheet } from './homeSheets';

const ROW = 52;
const SEARCH = 48;
const CONNECTION = 39;
const CAP = 22;
/** Letter sizes of the workspace's name, in the open header and in one row. A long name is always small. */
const LETTERS = { large: 26, small: 20 };
/**
 * A name of 10 characters still gets the large letters, one of 11 the small ones.
 */
const LONG_NAME = 10;
/**
 * Space that remains below the row once the header has collapsed. It is part of both heights,
 * which is why RANGE subtracts it: 48 + 39 + 22 - 8 = 101.
 */
const FOOT = 8;
/** How far the list scrolls while the header collapses. */
const RANGE = SEARCH + CONNECTION + CAP - FOOT;

/**
 * With a top inset of 47, the header is 47 + 52 + 8 = 107 high when collapsed and 107 + 101 = 208
 * when whole.
 */
export function headerHeights(topInset: number) {
  const collapsed = topInset + ROW + FOOT;
  return { expanded: collapsed + RANGE, collapsed };
}

/** Where a list comes to rest that stops half-way: the header is then whole, or a single row. */
export function restAt(offset: number): number {
  // Offsets outside the range are kept: at or above the top the header is already whole, and from
  // 101 on it is a single row. In between, 50 goes back to 0 and 51 goes on to 101.
  if (offset <= 0 || offset >= RANGE) return offset;
  return offset < RANGE / 2 ? 0 : RANGE;
}

interface HomeHeaderProps {
  scrollY: SharedValue<number>;
  onOpen: (sheet: HomeSheet) => void;
}

/** The dark band over the home list. It collapses into one row as the list scrolls up. */
export function HomeHeader({ scrollY, onOpen }: HomeHeaderProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { top } = useSafeAreaInsets();
  // Huddles need both the server's feature and the workspace's own capability; with just one of
  // them the button is left out.
  const { name, logoUrl, server, connection, retryNow, huddles } = useWorkspaceValue((workspace) => ({
    name: workspace.state.workspace.name,
    logoUrl: workspace.state.workspace.logoUrl,
    server: workspace.account.server,
    connection: workspace.connection,
    retryNow: workspace.retryNow,
    huddles: serverHas(workspace, 'scheduled-huddles') && Boolean(workspace.capabilities.huddles),
  }));
  const letters = name.length > LONG_NAME ? LETTERS.small : LETTERS.large;
  const { band, ground, title, tile, fading, search, cap, hairline } = useCollapse(scrollY, top, letters);
  const elsewhere = useMentionsElsewhere();
  const mentions = `${plural(elsewhere, 'mention')} elsewhere`;

  // Later siblings draw over earlier ones: the ground lies at the back, and the cap and hairline
  // cover the lower edge of the fading part. The connection line is a button only while offline,
  // when pressing it retries.
  return (
    <Animated.View style={[styles.band, { paddingTop: top }, band]}>
      <Animated.View style={[styles.ground, ground]} />
      <View style={styles.row}>
        <Pressable
          role="button"
          aria-label={[`${name}, switch workspace`, elsewhere > 0 && mentions].filter(Boolean).join(', ')}
          onPress={() => onOpen('workspaces')}
          style={styles.workspace}
        >
          <Animated.View style={[styles.fromLeft, tile]}>
            <WorkspaceTile name={name} logoUrl={logoUrl} size={34} />
          </Animated.View>
          <View style={styles.title}>
            <Animated.Text numberOfLines={1} style={[styles.name, serif(letters, 1), styles.fromLeft, title]}>
              {name}
            </Animated.Text>
          </View>
          <Icon name="chevron-down" size={17} color={c.hallwayTextFaint} />
          {elsewhere > 0 && <Count at n={elsewhere} label={mentions} />}
        </Pressable>
        <Animated.View style={[styles.searchButton, search]}>
          <IconButton dark icon="search" label="Search" onPress={() => onOpen('search')} />
        </Animated.View>
        {huddles && (
          <IconButton dark icon="headphones" label="Huddles" onPress={() => openScreen('/meetings')} />
        )}
        <IconButton dark icon="folder" label="Files" onPress={() => openScreen('/files')} />
        <IconButton dark icon="square-pen" label="New message" onPress={() => onOpen('message')} />
      </View>

      <Animated.View style={fading}>
        <Pressable accessibilityRole="search" onPress={() => onOpen('search')} style={styles.pill}>
          <Icon name="search" size={17} color={c.hallwayTextFaint} />
          <Text numberOfLines={1} style={styles.pillText}>
            Search messages, people, agents
          </Text>
        </Pressable>
        <Pressable
          role={connection === 'offline' ? 'button' : undefined}
          disabled={connection !== 'offline'}
          onPress={retryNow}
          style={styles.connection}
        >
          <Dot status={DOTS[connection]} />
          <Text numberOfLines={1} style={styles.connectionText}>
            {connectionLine(connection, server)}
          </Text>
        </Pressable>
      </Animated.View>

      <Animated.View style={[styles.cap, cap]} />
      <Animated.View style={[styles.hairline, hairline]} />
    </Animated.View>
  );
}

/** How many mentions wait in the person's other workspaces. */
function useMentionsElsewhere(): number {
  const { directory } = useSession();
  const here = useWorkspaceValue(({ state }) => state.workspace.id);
  // Adds up the workspaces of every directory entry except the open one: with 5 mentions here and
  // 2 and 1 in two others, the result is 3.
  return directory
    .flatMap(({ workspaces }) => workspaces)
    .reduce((sum, { id, mentions }) => (id === here ? sum : sum + mentions), 0);
}

function connectionLine(connection: ConnectionState, server: string): string {
  if (connection === 'online') return `Live · ${serverHost(server)}`;
  return connection === 'connecting' ? 'Reconnecting…' : 'Offline · you can read, sending is paused';
}

/**
 * Has a key for each connection state, since the header looks its dot up here directly.
 */
const DOTS = { online: 'on', connecting: 'waiting', offline: 'off' } as const;

/** A value that runs from `start` to `end` while the list scrolls through this part of the header's range. */
function along(scrollY: number, from: number, to: number, [start, end]: [number, number]): number {
  'worklet';
  // The limits are fractions of RANGE, and outside them the value stays at its nearer end. From
  // 0.45 to 1 means offsets 45.45 to 101, so [0, 1] gives 0.5 at about 73. The 'worklet' directive
  // lets the animated styles below call this on the animation runtime.
  return interpolate(scrollY, [from * RANGE, to * RANGE], [start, end], Extrapolation.CLAMP);
}

/** Every frame follows from the scroll offset alone, on the animation runtime. */
function useCollapse(scrollY: SharedValue<number>, topInset: number, letters: number) {
  // The band loses one point of height for each point scrolled, down to the collapsed height. With
  // an inset of 47, offset 50 gives 158 and offset 300 still gives 107. A list pulled down below
  // its top has a negative offset, which makes the band taller.
  const { expanded, collapsed } = headerHeights(topInset);
  return {
    band: useAnimatedStyle(() => ({ height: Math.max(collapsed, expanded - scrollY.get()) })),
    title: useAnimatedStyle(() => {
      // Large letters end at 20 / 26, about 0.77, and the width grows to 130% to make up for it:
      // 1.3 × 0.77 fills the title's space again. A name in small letters keeps scale 1 and width
      // 100% throughout.
      const scale = along(scrollY.get(), 0, 1, [1, LETTERS.small / letters]);
      // The smaller the letters, the more of the name fits into the row.
      return { width: `${100 / scale}%`, transform: [{ scale }] };
    }),
    tile: useAnimatedStyle(() => ({ transform: [{ scale: along(scrollY.get(), 0, 1, [1, 28 / 34]) }] })),
    fading: useAnimatedStyle(() => ({
      opacity: along(scrollY.get(), 0, 0.55, [1, 0]),
      transform: [{ translateY: along(scrollY.get(), 0, 1, [0, -0.45 * RANGE]) }],
    })),
    search: useAnimatedStyle(() => {
      // The button starts to appear at 45% of the range, shortly before the search field has faded
      // out at 55%. Its width grows along with it, so the name gives up space gradually. At zero
      // it leaves the layout altogether, as an invisible button could still be reached by a screen
      // reader.
      const shown = along(scrollY.get(), 0.45, 1, [0, 1]);
      return { width: 44 * shown, opacity: shown, display: shown > 0 ? 'flex' : 'none' };
    }),
    // The dark ground ends above the cap's lower edge: where that is no whole pixel, a dark line would show.
    ground: useAnimatedStyle(() => ({ bottom: along(scrollY.get(), 0, 1, [1, 0]) })),
    cap: useAnimatedStyle(() => {
      // Height and corner radius shrink together, 22 to 0, so the curve flattens into a straight
      // edge. The hairline takes over that edge during the last fifth of the range.
      const height = along(scrollY.get(), 0, 1, [CAP, 0]);
      return { height, borderTopLeftRadius: height, borderTopRightRadius: height };
    }),
    hairline: useAnimatedStyle(() => ({ opacity: along(scrollY.get(), 0.8, 1, [0, 1]) })),
  };
}

/**
 * Some sizes here must agree with the constants above. The search field's 42 and its margin of 6
 * make up SEARCH, and the connection line's padding of 10 and 14 leaves 15 of CONNECTION for its
 * text. If one changes alone, the cap covers the line or leaves a gap.
 */
const useStyles = createStyles((c) => ({
  band: {
    position: 'absolute',
    zIndex: 1,
    top: 0,
    left: 0,
    right: 0,
    paddingHorizontal: 16,
    overflow: 'hidden',
  },
  // The row lies above the search field, which slides under it while it fades.
  row: { zIndex: 1, height: ROW, flexDirection: 'row', alignItems: 'center' },
  workspace: { flex: 1, height: ROW, flexDirection: 'row', alignItems: 'center', gap: 6 },
  fromLeft: { transformOrigin: 'left' },
  title: { flexShrink: 1 },
  // Browsers keep one line of text within its parent otherwise.
  name: { maxWidth: '200%', color: '#FFFFFF' },
  searchButton: { overflow: 'hidden' },
  pill: {
    height: 42,
    marginTop: 6,
    paddingHorizontal: 14,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  pillText: { flex: 1, fontFamily: fonts.sans, fontSize: 15, color: c.hallwayTextFaint },
  connection: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingTop: 10, paddingBottom: 14 },
  connectionText: { ...type.meta, flexShrink: 1, color: c.hallwayTextFaint },
  ground: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: c.hallwayBg },
  cap: { position: 'absolute', left: 0, right: 0, bottom: 0, backgroundColor: c.surfaceRoom },
  hairline: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 1,
    backgroundColor: c.hallwayLine,
  },
}));
