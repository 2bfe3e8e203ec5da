/*
 * Draws one agent run as a row that opens the run's conversation or thread when tapped. A single
 * selection from the workspace gathers the agent's name, the place and subject, and whether the
 * result is news. standingOf turns the status into a label, colour and icon, and a failed run
 * shows its error in place of the subject.
 */
import { Text, View } from 'react-native';
import type { Run } from '#/core/records/runs';
import { firstName, formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useToday } from '#/core/today';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Row } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, fonts, type } from '#/ui/tokens';
import { openRun } from './openRun';
import { lastTime } from './ownRuns';
import { placeLabel } from './placeLabel';

/** A piece of agent work: who does it, how far it is, and what it is about. */
export function RunRow({ run, divider }: { run: Run; divider: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  // The conversation may be missing from the state. Its unread count is then taken as 0, so the
  // run isn't marked as news, and placeLabel has a general name for it. News also requires that
  // the person asked for the run and that it succeeded.
  const { agent, about, mine, isNews, conversation } = useWorkspaceValue((workspace) => {
    const { state, member, me } = workspace;
    const place = state.conversations.get(run.roomId);
    const asked = run.requestedBy === me.id;
    return {
      agent: member(run.agentMemberId)?.displayName,
      about: `${placeLabel(workspace, run.roomId)} · ${subjectOf(run, workspace)}`,
      mine: asked,
      isNews: run.status === 'succeeded' && asked && (place?.unread ?? 0) > 0,
      conversation: place,
    };
  });
  const standing = standingOf(run, mine);
  const colour = c[standing.colour];
  // Either false or the error itself. A failed run without an error text falls back to the place
  // and subject, in the normal colour.
  const failure = run.status === 'failed' && run.error;
  return (
    <Row
      lead={
        <Avatar
          kind="agent"
          size={40}
          name={agent ?? 'Agent'}
          working={run.status === 'running'}
          offline={waitsForComputer(run)}
        />
      }
      name={
        <Text numberOfLines={1} style={styles.agent}>
          {agent ?? 'Removed agent'}
        </Text>
      }
      time={formatTime(lastTime(run), today)}
      sub={
        <View style={styles.lines}>
          <View style={styles.standing}>
            {run.status === 'running' ? (
              <Spinner size={9} color={colour} />
            ) : (
              <Icon name={standing.icon} size={13} color={colour} />
            )}
            <Text style={[styles.label, { color: colour }]}>{standing.label}</Text>
          </View>
          <Text numberOfLines={1} style={[styles.about, failure && styles.failure]}>
            {failure || about}
          </Text>
        </View>
      }
      unread={isNews}
      divider={divider}
      onPress={() => openRun(run, conversation)}
    />
  );
}

/** The person's request without the agents' names, or who asked when that message isn't loaded. */
function subjectOf(run: Run, { state, displayName }: WorkspaceContext): string {
  // The request can be in the room's messages or among the thread's replies, so both are searched,
  // the room first. The empty array drops a list that isn't loaded as well as a message that isn't
  // found, which leaves asked undefined if neither has it.
  const asked = [state.messages.get(run.roomId), state.replies.get(run.threadRootId ?? '')]
    .flatMap((messages) => messages?.find(({ id }) => id === run.triggerMessageId) ?? [])
    .at(0);
  const text = plainText((asked ?? state.roots.get(run.triggerMessageId ?? ''))?.body)
    .replace(/@[\w-]+\s*/g, '')
    .trim();
  // A request that held nothing but mentions is empty by now, and is treated like one that isn't
  // loaded.
  return text ? `“${text}”` : `for ${firstName(displayName(run.requestedBy))}`;
}

/**
 * Used for both the avatar and the standing, so the offline mark and the label "Waiting for
 * computer" appear together.
 */
function waitsForComputer({ status, waitReason }: Run): boolean {
  return status === 'queued' && waitReason === 'computer_offline';
}

/**
 * The colour is a key of the theme, looked up by the row. Only a succeeded run depends on mine:
 * "Replied to you" for the person who asked, "Done" for an owner watching someone else's request.
 * The icon for a running run isn't drawn, because the row puts a spinner there.
 */
function standingOf(run: Run, mine: boolean): { label: string; colour: keyof Colours; icon: IconName } {
  switch (run.status) {
    case 'running':
      return { label: 'Working', colour: 'agentInk', icon: 'circle' };
    case 'queued':
      return waitsForComputer(run)
        ? { label: 'Waiting for computer', colour: 'warningText', icon: 'plug-zap' }
        : { label: 'Queued', colour: 'textMuted', icon: 'list-ordered' };
    case 'failed':
      return { label: "Couldn't finish", colour: 'dangerText', icon: 'circle-alert' };
    case 'succeeded':
      return { label: mine ? 'Replied to you' : 'Done', colour: 'successText', icon: 'circle-check' };
    case 'cancelled':
      return { label: 'Stopped', colour: 'textMuted', icon: 'circle-stop' };
    case 'declined':
      return { label: 'Declined', colour: 'textMuted', icon: 'circle-slash' };
    default:
      // A status not listed above still gives a row, with a neutral icon and no label.
      return { label: '', colour: 'textMuted', icon: 'circle' };
  }
}

const useStyles = createStyles((c) => ({
  agent: {
    flexShrink: 1,
    fontFamily: fonts.sans,
    fontSize: 15.5,
    lineHeight: 20,
    fontWeight: '700',
    color: c.textStrong,
  },
  lines: { flex: 1, gap: 2 },
  standing: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  label: { ...type.small, fontWeight: '600' },
  about: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, color: c.textMuted },
  failure: { color: c.dangerText },
}));
