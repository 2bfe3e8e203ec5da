import { router, useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Meeting } from '#/core/records/meetings';
import { useWorkspaceValue } from '#/core/workspace/context';
import { goBack } from '#/shell/navigation';
import { ActionList } from '#/ui/controls/lists';
import { useNow } from '#/ui/dateSheet/now';
import { NavBar } from '#/ui/navBar';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { Heading } from './guests/headings';
import { ComingUp } from './list/comingUp';
import { History } from './list/history';
import { LiveRow } from './list/liveRow';
import { MeetingSheet } from './list/meetingSheet';
import { DesktopNote, ScheduleButton } from './list/scheduleButton';
import { useHuddles } from './list/useHuddles';

const WEEK_MS = 7 * 86_400_000;

/** The huddles that are live, planned and over. */
export function MeetingsScreen() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { focus } = useLocalSearchParams<{ focus?: string }>();
  const now = useNow();
  const meId = useWorkspaceValue(({ me }) => me.id);
  const huddles = useHuddles(focus);
  const pull = usePull(huddles.reload);
  const [opened, setOpened] = useState<Meeting>();

  const { comingUp, live, history, problem } = huddles;
  const thisWeek = history.items?.filter(
    ({ people, startedAt }) => people.includes(meId) && Date.parse(startedAt) > now.getTime() - WEEK_MS,
  ).length;
  const schedule = () => router.push('/schedule-huddle');

  return (
    <View style={styles.screen}>
      <NavBar
        title="Huddles"
        sub={comingUp && `${comingUp.length} coming up${thisWeek ? ` · ${thisWeek} this week` : ''}`}
        onBack={goBack}
      />
      <ScrollView
        refreshControl={pull}
        contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 32 }]}
      >
        <ScheduleButton onPress={schedule} />
        <DesktopNote />
        {live.length > 0 && (
          <>
            <Heading title="Live now" live />
            <ActionList>
              {live.map((huddle) => (
                <LiveRow key={huddle.id} huddle={huddle} now={now} />
              ))}
            </ActionList>
          </>
        )}
        <Heading title="Coming up" />
        <ComingUp
          meetings={comingUp}
          problem={problem}
          focus={focus}
          now={now}
          onSchedule={schedule}
          onAnswer={huddles.answer}
          onOpen={setOpened}
        />
        <Heading title="History" />
        <History pages={history} now={now} />
      </ScrollView>
      {opened && (
        <MeetingSheet
          meeting={comingUp?.find(({ id }) => id === opened.id) ?? opened}
          now={now}
          onClose={() => setOpened(undefined)}
          onCancel={() => huddles.cancel(opened)}
        />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  content: { gap: 10, paddingTop: 12, paddingHorizontal: 16 },
}));
