import { createContext, type ReactNode, use, useLayoutEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, type ScrollViewProps, View } from 'react-native';
import { ScrollView } from '#/platform/scrollView';
import { useWindowSize } from '#/platform/windowSize';

/** Goes to the page before (-1) or after (1). */
const TurnContext = createContext<(by: -1 | 1) => void>(() => {});

interface PagerProps<Item> {
  items: readonly Item[];
  at: number;
  onTurn: (to: number) => void;
  /** What is on the page takes the swipes itself. */
  held: boolean;
  draw: (item: Item, index: number) => ReactNode;
}

/**
 * Pages side by side, to swipe from one to the next. Those next to the shown one are drawn too; for the others, of
 * which there may be thousands, their room is kept.
 */
export function Pager<Item extends { id: string }>({ items, at, onTurn, held, draw }: PagerProps<Item>) {
  const { width } = useWindowSize();
  const scroller = useRef<ScrollView>(null);
  // Kept as it was at first: a phone would scroll there with every change.
  const [start] = useState({ x: at * width, y: 0 });
  /** The page that the scroller has come to, and for which width. */
  const shown = useRef({ page: -1, width: 0 });
  const count = items.length;
  const first = Math.max(0, at - 1);
  const last = Math.min(count - 1, at + 1);

  // A page may also change its place, when one before it goes. A swipe that has begun meanwhile isn't held up.
  // biome-ignore lint/correctness/useExhaustiveDependencies: with fewer pages the scroller may have moved by itself
  useLayoutEffect(() => {
    if (shown.current.page === at && shown.current.width === width) return;
    const go = () => scroller.current?.scrollTo({ x: at * width, animated: false });
    go();
    // When a tablet is turned, Android scrolls before it makes the pages wider: only as far as they reached.
    const frame = requestAnimationFrame(go);
    return () => cancelAnimationFrame(frame);
  }, [at, width, count]);

  const follow = ({ contentOffset: { x }, contentSize }: NativeScrollEvent) => {
    // The list still has its old pages, of another width or number.
    if (Math.abs(contentSize.width - count * width) > width / 2) return;
    const page = Math.round(x / width);
    shown.current = { page, width };
    const rests = Math.abs(x - page * width) < 2;
    // A trackpad may scroll beyond the drawn pages: those there must be drawn before it comes to rest.
    const drawn = page >= first && page <= last;
    if ((rests || !drawn) && page !== at && page >= 0 && page < count) onTurn(page);
  };
  const turn = (by: -1 | 1) => scroller.current?.scrollTo({ x: (at + by) * width, animated: true });

  return (
    <TurnContext value={turn}>
      <ScrollView
        ref={scroller}
        horizontal
        pagingEnabled
        scrollEnabled={!held}
        contentOffset={start}
        onScroll={({ nativeEvent }) => follow(nativeEvent)}
        scrollEventThrottle={16}
        showsHorizontalScrollIndicator={false}
        style={{ flex: 1 }}
      >
        <View style={{ width: first * width }} />
        {items.slice(first, last + 1).map((item, place) => (
          <View key={item.id} aria-hidden={first + place !== at} style={{ width, height: '100%' }}>
            {draw(item, first + place)}
          </View>
        ))}
        <View style={{ width: (count - 1 - last) * width }} />
      </ScrollView>
    </TurnContext>
  );
}

interface WideContentProps extends Pick<ScrollViewProps, 'onScroll'> {
  width: number;
  children: ReactNode;
}

/**
 * What is wider than its page. It takes the swipes as long as there is more of it to see; one that begins at its end
 * turns the page. A browser does that by itself.
 */
export function WideContent({ width, onScroll, children }: WideContentProps) {
  const page = useWindowSize();
  const turn = use(TurnContext);
  const wide = width > page.width;
  const grabbedAt = useRef(0);
  return (
    <ScrollView
      horizontal
      nestedScrollEnabled={wide}
      onScroll={onScroll}
      scrollEventThrottle={16}
      onScrollBeginDrag={({ nativeEvent }) => {
        grabbedAt.current = nativeEvent.contentOffset.x;
      }}
      onScrollEndDrag={({ nativeEvent }) => {
        const { x } = nativeEvent.contentOffset;
        // Only a drag beyond the end leaves the content where it was.
        if (!wide || x !== grabbedAt.current) return;
        if (x <= 0) turn(-1);
        else if (x + page.width >= width - 2) turn(1);
      }}
      style={{ flex: 1 }}
    >
      <View style={{ width: Math.max(width, page.width) }}>{children}</View>
    </ScrollView>
  );
}
