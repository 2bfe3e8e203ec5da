/*
 * Shows a sheet in which a member searches or browses emoji and picks one. `loadEmoji` and the
 * workspace's own emoji feed `listEntries`, which turns them into the headings and rows of one
 * long list. Tabs and list steer each other: a tapped tab scrolls the list, and scrolling marks
 * the tab of the section in view. The refs `pause` and `jump` keep the two in step, the first
 * during a scroll to a tab, the second when a search has to be cleared before it.
 */
import type { LegendListRef, ViewToken } from '@legendapp/list/react-native';
import { useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { LongList } from '#/platform/longList';
import { useWindowSize } from '#/platform/windowSize';
import { SearchInput } from '../controls/input';
import { Hint } from '../controls/text';
import { Pressable } from '../pressable';
import { Sheet, useSheet } from '../sheet';
import { createStyles } from '../theme';
import { fonts } from '../tokens';
import { AddEmoji } from './addEmoji';
import { customItems, type EmojiItem, isCustom, loadEmoji, withTone } from './emojiIndex';
import { EmojiRow, SectionHead } from './entries';
import { columnsFor, type Entry, listEntries, type TabKey } from './pickerList';
import { useCustomEmoji } from './store';
import { Tabs } from './tabs';
import { readTone, recordUse, saveTone } from './usage';

interface EmojiPickerProps {
  /** Gets the emoji, or ":name:" for one of the workspace's own, once the sheet has gone. */
  onPick: (text: string) => void;
  onClose: () => void;
  title?: string;
}

export function EmojiPicker({ onPick, onClose, title = 'Emoji' }: EmojiPickerProps) {
  return (
    <Sheet full scroll={false} title={title} onClose={onClose}>
      <Picker onPick={onPick} />
    </Sheet>
  );
}

/**
 * The position is the tone: 0 is plain, 1 to 5 run from light to dark, as `withTone` counts them.
 */
const TONE_SAMPLES = ['✋', '✋🏻', '✋🏼', '✋🏽', '✋🏾', '✋🏿'];

/** How long after a tap on a tab the list scrolls on its own account, in milliseconds. */
const TAB_PAUSE = 900;

/** An entry counts as visible when this much of it shows, in percent. */
const VISIBLE = { itemVisiblePercentThreshold: 60 };

function Picker({ onPick }: Pick<EmojiPickerProps, 'onPick'>) {
  const styles = useStyles();
  const { width } = useWindowSize();
  const { close } = useSheet();
  // Null until loaded, and still null after a failed load: the hint then stays in place of the
  // list.
  const [index, setIndex] = useState<EmojiItem[] | null>(null);
  const [query, setQuery] = useState('');
  const [tone, setTone] = useState(readTone);
  const [active, setActive] = useState<TabKey>('frequent');
  const [adding, setAdding] = useState(false);
  const own = customItems(useCustomEmoji());
  const columns = columnsFor(width);
  const entries = index ? listEntries(index, own, query, columns) : [];

  const list = useRef<LegendListRef>(null);
  // Set while the list scrolls to a tapped tab; `followScroll` leaves the active tab alone
  // meanwhile.
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  // The tab to go to once the cleared search has been rendered.
  const jump = useRef<TabKey>(undefined);

  useEffect(() => {
    // Without an answer the next opening tries again.
    loadEmoji().then(setIndex, () => {});
    return () => clearTimeout(pause.current);
  }, []);

  const endPause = () => {
    clearTimeout(pause.current);
    // `followScroll` tests the ref itself, so a timer that has run out must not stay in it.
    pause.current = undefined;
  };

  // `followScroll` calls this again with changes on the way, so the pause ends 900 ms after the
  // last of them, however long the scroll takes.
  const startPause = () => {
    clearTimeout(pause.current);
    pause.current = setTimeout(endPause, TAB_PAUSE);
  };

  // Gives -1 for a section that isn't listed, and while the index is loading.
  const headOf = (tab: TabKey) => entries.findIndex((entry) => entry.key === tab);

  const scrollTo = (tab: TabKey, animated: boolean) => {
    const head = headOf(tab);
    if (head >= 0) void list.current?.scrollToIndex({ index: head, animated });
  };

  // A tab tapped during a search is reached once the list is whole again.
  useEffect(() => {
    if (query || !jump.current) return;
    const tab = jump.current;
    // Emptied first, since this effect runs after each render and would otherwise jump again.
    jump.current = undefined;
    requestAnimationFrame(() => scrollTo(tab, false));
  });

  const openTab = (tab: TabKey) => {
    setActive(tab);
    startPause();
    if (query) {
      // `entries` still holds the search results in this render, so the scroll has to wait for the
      // next one.
      jump.current = tab;
      setQuery('');
    } else {
      scrollTo(tab, true);
    }
  };

  const followScroll = ({ viewableItems }: { viewableItems: ViewToken<Entry>[] }) => {
    // The list is still scrolling to a tapped tab.
    if (pause.current) return startPause();
    // Sorted by position, so that the first is the topmost. With entries 40 to 47 of 48 in view,
    // the last one, 47, decides the tab; with 30 to 37 it is 30.
    const visible = [...viewableItems].sort((a, b) => a.index - b.index);
    const last = visible.at(-1);
    // The head of the last section may never reach the top.
    const shown = last?.index === entries.length - 1 ? last : visible[0];
    if (shown) setActive(shown.item.group);
  };

  const pick = (item: EmojiItem) => {
    // The use is recorded without the skin tone.
    recordUse(item.emoji);
    close(() => onPick(isCustom(item.emoji) ? item.emoji : withTone(item, tone)));
  };

  const nextTone = () => {
    const next = (tone + 1) % TONE_SAMPLES.length;
    setTone(next);
    saveTone(next);
  };

  // Stands after the hooks, which must run in the same order in each render. The state above, such
  // as the query and the active tab, survives while the form is shown.
  if (adding) return <AddEmoji onDone={() => setAdding(false)} />;

  return (
    <>
      <View style={styles.top}>
        <View style={styles.search}>
          <SearchInput
            value={query}
            onChangeText={setQuery}
            placeholder="Search emoji"
            aria-label="Search emoji"
            autoCorrect={false}
            autoCapitalize="none"
          />
        </View>
        <Pressable role="button" aria-label="Skin tone" onPress={nextTone} style={styles.tone}>
          <Text style={styles.toneSample}>{TONE_SAMPLES[tone]}</Text>
        </Pressable>
      </View>
      <Tabs shown={query.trim() ? 'frequent' : active} withOwn={own.length > 0} onPress={openTab} />
      {index ? (
        <LongList
          ref={list}
          data={entries}
          keyExtractor={(entry) => entry.key}
          getItemType={(entry) => entry.kind}
          recycleItems
          estimatedItemSize={(width - 32) / columns}
          // After an emoji was added, the list opens where it was left.
          initialScrollIndex={Math.max(0, headOf(active))}
          renderItem={({ item }) =>
            item.kind === 'head' ? (
              <SectionHead
                label={item.label}
                onAdd={item.key === 'custom' ? () => setAdding(true) : undefined}
              />
            ) : (
              <EmojiRow items={item.items} columns={columns} tone={tone} onPick={pick} />
            )
          }
          extraData={tone}
          onUserScroll={endPause}
          onViewableItemsChanged={followScroll}
          viewabilityConfig={VISIBLE}
          showsVerticalScrollIndicator={false}
          style={styles.list}
          contentContainerStyle={styles.listEnd}
        />
      ) : (
        <Hint>Loading emoji…</Hint>
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  top: { flexDirection: 'row', gap: 8 },
  search: { flex: 1 },
  tone: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.lineStrong,
    backgroundColor: c.surfaceRaised,
  },
  toneSample: { fontFamily: fonts.sans, fontSize: 22 },
  list: { flex: 1 },
  listEnd: { paddingBottom: 24 },
}));
