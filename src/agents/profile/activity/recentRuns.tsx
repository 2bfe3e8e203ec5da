/*
 * Shows the recent runs found in the agent's stats as rows that open the conversation they belong
 * to. The stats come from the parent, and each row looks up its room and requester in the
 * workspace. The status gives the icon, label and colour, and together with the duration it
 * decides the mark at the end.
 */
import type { RecentRun } from '#/core/records/agents';
import { firstName, formatDuration, formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Note } from '#/ui/controls/card';
import { ActionList } from '#/ui/controls/lists';
import { openConversation } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { placeOf } from '../nowWorking';
import type { SectionProps } from '../section';
import { Group, NotYet } from '../sectionKit';
import { Entry } from './entry';
import { runStatus } from './statuses';

/**
 * Keeps three cases apart: no value shows `NotYet` with the error, an empty list explains how to
 * start a run, and a filled one draws rows. Once there is a value, an error beside it isn't shown.
 */
export function RecentRuns({ agent, stats: { value, error } }: Pick<SectionProps, 'agent' | 'stats'>) {
  return (
    <Group title="Recent runs" sub="Its runs, whoever asked. Each one is in the thread or chat it answered.">
      {!value && <NotYet error={error} />}
      {value?.recent.length === 0 && (
        <Note icon="activity">
          No runs yet. Mention @{agent.handle} in a room, or ask it in a private chat.
        </Note>
      )}
      <ActionList>
        {value?.recent.map((run) => (
          <RunEntry key={run.runId} run={run} />
        ))}
      </ActionList>
    </Group>
  );
}

function RunEntry({ run }: { run: RecentRun }) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const { roomId, requestedBy, createdAt } = run;
  const { known, place, requester } = useWorkspaceValue(({ state, me, member, conversationTitle }) => {
    // A room that the workspace's state doesn't hold leaves the row readable but turns its press
    // off.
    const conversation = state.conversations.get(roomId);
    return {
      known: conversation !== undefined,
      place: conversation?.kind === 'agent' ? 'a private chat' : placeOf(conversation, conversationTitle),
      requester: requestedBy === me.id ? 'You' : firstName(member(requestedBy)?.displayName),
    };
  });
  // The colour is a key into the theme, not a colour itself; statuses without one are muted.
  const { icon, label, colour = 'textMuted' } = runStatus(run.status);
  // Can come out empty. The row then shows "(no text)", and its spoken label says "a request".
  const text = plainText(run.text);
  return (
    <Pressable
      role="button"
      aria-label={`${label}: ${text || 'a request'}`}
      disabled={!known}
      onPress={() => openConversation(roomId)}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Entry
        icon={icon}
        colour={c[colour]}
        text={text || '(no text)'}
        lines={2}
        about={`${requester} · ${place} · ${formatTime(createdAt, today)}`}
        mark={lengthOf(run)}
      />
    </Pressable>
  );
}

/**
 * The status decides before the duration does, so a run under way shows a word even if it carries
 * seconds. Otherwise 0 seconds is still formatted, and just a missing duration gives no mark.
 */
function lengthOf({ status, durationSeconds }: RecentRun): string | null {
  if (status === 'running') return 'running';
  if (status === 'queued' || status === 'approval') return 'waiting';
  return durationSeconds == null ? null : formatDuration(durationSeconds);
}

const useStyles = createStyles((c) => ({ pressed: { backgroundColor: c.surfaceHover } }));
