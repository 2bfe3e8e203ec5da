/*
 * Holds the controls around the list of ended huddles: the head with its filter, the test that
 * tells which huddles a filter lets through, and the button that loads more. The chosen part lives
 * with the parent, which is also expected to pass the count that decides between spinner, hint and
 * nothing.
 */
import { View } from 'react-native';
import type { PastHuddle } from '#/core/records/meetings';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Segmented } from '#/ui/controls/segmented';
import { Hint } from '#/ui/controls/text';
import { Heading } from '../guests/headings';
import { missedBy } from './company';
import { Loading } from './loading';

export type Part = 'all' | 'scheduled' | 'missed';

/**
 * Keyed by `Part`, so a new part doesn't compile until it has its words.
 */
const NOTHING: Record<Part, string> = {
  all: "Huddles you're in show here once they end.",
  scheduled: 'No scheduled huddles have happened yet.',
  missed: "You haven't missed any.",
};

/**
 * Parts overlap: a huddle with a `meetingId` that the person missed is in all three.
 */
export function isIn(part: Part, huddle: PastHuddle, meId: string): boolean {
  if (part === 'missed') return missedBy(meId, huddle);
  return part === 'all' || Boolean(huddle.meetingId);
}

interface HistoryHeadProps {
  part: Part;
  onChange: (part: Part) => void;
  /** How many huddles that part has; undefined until they have come. */
  count: number | undefined;
  /** Why they couldn't be loaded. */
  problem: string | undefined;
}

/** Stands above the huddles that have ended, and in place of them while there are none. */
export function HistoryHead({ part, onChange, count, problem }: HistoryHeadProps) {
  // Undefined and 0 are told apart on purpose: "nothing here" may not show before the huddles have
  // come.
  return (
    <View style={{ gap: 10, paddingTop: 10 }}>
      <Heading title="History" />
      <Segmented
        value={part}
        onChange={onChange}
        options={[
          ['all', 'All'],
          ['scheduled', 'Scheduled'],
          ['missed', 'Missed'],
        ]}
        style={{ marginHorizontal: 0 }}
      />
      {count === undefined && (problem ? <Hint>{problem}</Hint> : <Loading />)}
      {count === 0 && <Hint>{NOTHING[part]}</Hint>}
    </View>
  );
}

export function ShowOlder({ load }: { load: () => Promise<void> }) {
  // The load goes through `run`, which belongs to the same `useBusy` as the button's `busy`.
  const { busy, run } = useBusy();
  return (
    <View style={{ paddingTop: 10 }}>
      <Button
        size="sm"
        variant="secondary"
        busy={busy}
        onPress={() => run(load)}
        style={{ alignSelf: 'center' }}
      >
        Show older
      </Button>
    </View>
  );
}
