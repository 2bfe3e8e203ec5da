import { useState } from 'react';
import type { Pages } from '#/core/pages';
import type { PastHuddle } from '#/core/records/meetings';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Segmented } from '#/ui/controls/segmented';
import { Hint } from '#/ui/controls/text';
import { missedBy } from './company';
import { Days } from './days';
import { Loading } from './loading';
import { PastRow } from './pastRow';

type Shown = 'all' | 'scheduled' | 'missed';

const NOTHING: Record<Shown, string> = {
  all: "Huddles you're in show here once they end.",
  scheduled: 'No scheduled huddles have happened yet.',
  missed: "You haven't missed any.",
};

/** The huddles that have ended. */
export function History({ pages, now }: { pages: Pages<PastHuddle>; now: Date }) {
  const [shown, setShown] = useState<Shown>('all');
  const meId = useWorkspaceValue(({ me }) => me.id);
  const huddles = pages.items?.filter((huddle) => {
    if (shown === 'missed') return missedBy(meId, huddle);
    return shown === 'all' || huddle.meetingId;
  });
  return (
    <>
      <Segmented
        value={shown}
        onChange={setShown}
        options={[
          ['all', 'All'],
          ['scheduled', 'Scheduled'],
          ['missed', 'Missed'],
        ]}
        style={{ marginHorizontal: 0 }}
      />
      {!huddles && (pages.error ? <Hint>{pages.error}</Hint> : <Loading />)}
      {huddles?.length === 0 && <Hint>{NOTHING[shown]}</Hint>}
      {huddles && huddles.length > 0 && (
        <>
          <Days
            items={huddles}
            startOf={({ startedAt }) => startedAt}
            now={now}
            draw={(huddle) => <PastRow huddle={huddle} />}
          />
          {pages.more && <ShowOlder load={pages.more} />}
        </>
      )}
    </>
  );
}

function ShowOlder({ load }: { load: () => Promise<void> }) {
  const { busy, run } = useBusy();
  return (
    <Button
      size="sm"
      variant="secondary"
      busy={busy}
      onPress={() => run(load)}
      style={{ alignSelf: 'center' }}
    >
      Show older
    </Button>
  );
}
