/*
 * Shows an agent's planned return to the conversation and lets those who may do so cancel it.
 * FollowupCard passes the message's followup to CheckBack, which reads the headline and the right
 * to cancel from the workspace. StatusMark and CancelButton fill in the rest. No status is kept
 * here, so what is drawn follows the followup in the message.
 */
import { Text, View } from 'react-native';
import type { Followup } from '#/core/records/agents';
import type { MessageRecord } from '#/core/records/messages';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { EventCard } from '#/ui/controls/eventCard';
import { Spinner } from '#/ui/controls/marks';
import { AgentMark } from '#/ui/glyphs';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';
import { useGuidelinesApi } from '../guidelines/api';
import { mayCancelFollowup } from '../guidelines/rules';
import { followupWords } from './wording';

/** An agent comes back to the conversation later. */
export function FollowupCard({ message }: { message: MessageRecord }) {
  // Without a followup nothing is drawn, not even the message's body. The check sits outside
  // CheckBack so that its hooks can count on a followup.
  const followup = message.system?.followup;
  return followup ? <CheckBack followup={followup} /> : null;
}

function CheckBack({ followup }: { followup: Followup }) {
  const styles = useStyles();
  const today = useToday();
  const { headline, mayCancel } = useWorkspaceValue((workspace) => {
    // The agent may be unknown to the workspace. The check below then passes false instead of
    // handing undefined to `canManageAgent`.
    const agent = workspace.member(followup.agentId);
    return {
      headline: followupWords(followup, workspace, today),
      mayCancel: mayCancelFollowup(
        followup,
        workspace.me.id,
        agent !== undefined && workspace.canManageAgent(agent),
      ),
    };
  });
  const { status, note, reason } = followup;
  // The reason counts only for a failed followup and comes before the note there. Failed without a
  // reason shows the note, and so does any other status, even if a reason is set.
  const detail = (status === 'failed' && reason) || note;
  return (
    <EventCard look={status === 'pending' ? 'agent' : undefined}>
      <View style={styles.row}>
        <View style={styles.mark}>
          <StatusMark status={status} />
        </View>
        <View style={styles.words}>
          <Text style={styles.headline}>{headline}</Text>
          {detail ? <Text style={styles.detail}>{detail}</Text> : null}
          {mayCancel && <CancelButton followupId={followup.id} />}
        </View>
      </View>
    </EventCard>
  );
}

/**
 * A status without a case of its own, such as `failed`, gets the muted agent mark.
 */
function StatusMark({ status }: Pick<Followup, 'status'>) {
  const { c } = useTheme();
  switch (status) {
    case 'running':
      return <Spinner size={15} />;
    case 'done':
      return <Icon name="check" size={17} color={c.successText} />;
    case 'pending':
      return <Icon name="alarm-clock" size={17} color={c.agentInk} />;
    default:
      return <AgentMark size={15} color={c.textMuted} />;
  }
}

/** The card itself changes once the server tells everyone. */
function CancelButton({ followupId }: { followupId: string }) {
  const styles = useStyles();
  const toast = useToast();
  const { cancelFollowup } = useGuidelinesApi();
  const { busy, run } = useBusy();

  // Errors are left to `run`, which gets the words for a failure. The toast is reached only if the
  // server call succeeds.
  const cancel = async () => {
    await cancelFollowup(followupId);
    toast.show('Check-back cancelled');
  };

  return (
    <Button
      variant="ghost"
      size="sm"
      disabled={busy}
      onPress={() => run(cancel, "Couldn't cancel it.")}
      style={styles.cancel}
    >
      Cancel check-back
    </Button>
  );
}

/**
 * The mark's box is as high as one line of the headline, 20, so marks of size 15 and 17 both sit
 * centred on its first line however far the words wrap.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', gap: 10 },
  mark: { width: 18, height: 20, alignItems: 'center', justifyContent: 'center' },
  words: { flex: 1, gap: 3 },
  headline: {
    fontFamily: fonts.sans,
    fontSize: 14.5,
    lineHeight: 20,
    fontWeight: '600',
    color: c.textStrong,
  },
  detail: { ...type.small, color: c.textMuted },
  cancel: { marginLeft: -14, marginBottom: -4 },
}));
