/*
 * Shows the huddles as one long list: an overview on top, the planned ones under their days, then
 * the history with its filter. `useHuddles` supplies the data and the actions, `entriesOf`
 * flattens both lists into entries tagged by kind, and `draw` turns each entry into its row.
 * Pressing a planned row opens a sheet, which keeps following that meeting by its id as the data
 * reloads.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Meeting } from '#/core/records/meetings';
import { useNow } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { useBusyRows } from '#/ui/busyRows';
import { toggled } from '#/ui/controls/choice';
import { GroupedRow } from '#/ui/controls/lists';
import { NavBar } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { isAhead } from './answers';
import { DayLabel } from './guests/headings';
import { type Entry, entriesOf } from './list/entries';
import { HistoryHead, isIn, type Part, ShowOlder } from './list/history';
import { MeetingSheet } from './list/meetingSheet';
import { Overview } from './list/overview';
import { PastRow } from './list/pastRow';
import { UpcomingRow } from './list/upcomingRow';
import { useHuddles } from './list/useHuddles';

const WEEK_MS = 7 * 86_400_000;

/** The huddles that are live, planned and over. */
export function MeetingsScreen() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { focus } = useLocalSearchParams<{ focus?: string }>();
  const now = useNow();
  const meId = useWorkspaceValue(({ me }) => me.id);
  const { planned, comingUp, problem, live, history, reload, answer, cancel } = useHuddles(focus);
  const pull = usePull(reload);
  const answering = useBusyRows();
  // A copy from the moment of the press. It decides which meeting the sheet is about, while
  // `current` supplies the fresh state.
  const [opened, setOpened] = useState<Meeting>();
  const [part, setPart] = useState<Part>('all');
  /** Held here: guests that were unfolded stay so when their row scrolls out of view and back. */
  const [unfolded, setUnfolded] = useState<string[]>([]);

  // Stays undefined until the history has loaded, which differs from an empty list: `lost` and the
  // count in the history's head both rely on that.
  const past = history.items?.filter((huddle) => isIn(part, huddle, meId));
  // Counts in `history.items`, not in `past`, so that switching the filter leaves the bar's
  // subtitle alone. The week is the last 7 times 24 hours, not a calendar week: on a Thursday at
  // 15:00 it reaches back to the Thursday before at 15:00 UTC-wise, and covers what has been
  // loaded so far.
  const thisWeek = history.items?.filter(
    ({ people, startedAt }) => people.includes(meId) && Date.parse(startedAt) > now.getTime() - WEEK_MS,
  ).length;
  // Without a connection the same sentence would stand there twice.
  const lost = !comingUp && !past && problem !== undefined && problem === history.error;
  // Undefined both when the meeting has left the list and when the list isn't there yet. The
  // sheet's `gone` therefore also asks for `planned` to be loaded; until then it shows the copy in
  // `opened`.
  const current = planned?.find(({ id }) => id === opened?.id);
  const schedule = () => openScreen('/schedule-huddle');

  // One case for each kind of entry and no default, so a new kind in `Entry` needs its own case
  // here or its row stays blank.
  const draw = (entry: Entry) => {
    switch (entry.kind) {
      case 'day':
        return <DayLabel>{entry.name}</DayLabel>;
      case 'planned': {
        // What remains of the entry beside the meeting is handed to `GroupedRow`, as in the case
        // for past huddles.
        const { meeting, ...place } = entry;
        return (
          <GroupedRow {...place}>
            <UpcomingRow
              meeting={meeting}
              focused={meeting.id === focus}
              now={now}
              unfolded={unfolded}
              onUnfold={(guests) => setUnfolded((all) => toggled(all, guests))}
              onAnswer={(response) => answering.run(meeting.id, () => answer(meeting, response))}
              onPress={() => setOpened(meeting)}
            />
          </GroupedRow>
        );
      }
      case 'history':
        // The count is that of the filtered list: 0 says that the filter matches nothing,
        // undefined that nothing has loaded.
        return <HistoryHead part={part} onChange={setPart} count={past?.length} problem={history.error} />;
      case 'past': {
        const { huddle, ...place } = entry;
        return (
          <GroupedRow {...place}>
            <PastRow huddle={huddle} />
          </GroupedRow>
        );
      }
    }
  };

  // When `lost` is set the list gets no entries, so the history's head with its copy of the error
  // goes away and the overview alone reports it. `extraData` names values that rows are drawn from
  // but that their entries may not show as changed; a new outside value read in `draw` belongs
  // there too.
  return (
    <View style={styles.screen}>
      <NavBar
        title="Huddles"
        sub={
          comingUp &&
          `${comingUp.filter(isAhead).length} coming up${thisWeek ? ` · ${thisWeek} this week` : ''}`
        }
        onBack={goBack}
      />
      <LongList
        data={lost ? [] : entriesOf(comingUp ?? [], past ?? [], now)}
        extraData={[focus, unfolded, part, past?.length, history.error]}
        keyExtractor={({ id }) => id}
        getItemType={({ kind }) => kind}
        estimatedItemSize={120}
        renderItem={({ item }) => <View style={styles.entry}>{draw(item)}</View>}
        ListHeaderComponent={
          <View style={styles.entry}>
            <Overview
              live={live}
              planned={comingUp?.length}
              problem={problem}
              now={now}
              onSchedule={schedule}
            />
          </View>
        }
        ListFooterComponent={past?.length && history.more ? <ShowOlder load={history.more} /> : null}
        refreshControl={pull}
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 32 }}
      />
      {opened && (
        <MeetingSheet
          meeting={current ?? opened}
          gone={planned !== undefined && !current}
          now={now}
          onClose={() => setOpened(undefined)}
          onCancel={() => cancel(opened)}
        />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  entry: { marginHorizontal: 16 },
}));
