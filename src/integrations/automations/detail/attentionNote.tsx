import type { Automation } from '#/core/records/integrations';
import { onDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Note } from '#/ui/controls/card';
import { needsAttention } from '../attention';

const WAYS_OUT = new Map([
  ['failures', "Check its last run, fix what's wrong, then resume it."],
  ['budget', 'It resumes by itself when the next period starts, or raise its budget on the desktop.'],
  ['room_archived', 'It resumes when the room is restored.'],
  [
    'app_moved',
    "This room can't see the app any more. Move the app back, or move this automation where the app lives.",
  ],
]);

/** Why an automation needs a look and what helps, or who paused it. */
export function AttentionNote({ automation }: { automation: Automation }) {
  const { paused, pausedReason, pausedBy, pausedAt } = automation;
  const today = useToday();
  const whoPaused = useWorkspaceValue(({ displayName }) => displayName(pausedBy));
  const reason = needsAttention(automation);
  if (reason) {
    const wayOut = paused && WAYS_OUT.get(pausedReason ?? '');
    return (
      <Note tone="warn" icon={paused ? 'pause' : 'triangle-alert'}>
        {wayOut ? `${reason}. ${wayOut}` : `${reason}.`}
      </Note>
    );
  }
  if (!paused) return null;
  const when = pausedAt ? ` ${onDay(pausedAt, today)}` : '';
  return (
    <Note icon="pause">
      {`Paused by ${whoPaused}${when}: it doesn't run by itself, and webhook calls are held.`}
    </Note>
  );
}
