/*
 * Renders one budget notice as a warning note with a link that dismisses it. All of the text comes
 * from the notice, except the agent's name, which is looked up in the workspace. The level picks
 * the icon and the wording, the shared usage formats word the amounts, and whatNext adds what the
 * reader can expect.
 */
import type { BudgetNotice } from '#/core/records/usage';
import { upperFirst } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Note } from '#/ui/controls/card';
import { PressableText } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { formatProgress, formatReset, PERIOD_WORD } from '../formats';

interface NoticeNoteProps {
  notice: BudgetNotice;
  /** Ends when the note has gone: until then the button takes no second press. */
  onDismiss: () => Promise<void>;
}

/** Tells that a budget is used up, or soon will be. */
export function NoticeNote({ notice, onDismiss }: NoticeNoteProps) {
  const styles = useStyles();
  const { busy, run } = useBusy();
  const { agentId, level, metric, used, limit } = notice;
  // Without an agent id this stays falsy, and so does an empty name; either way the note speaks of
  // the workspace cap.
  const agent = useWorkspaceValue(({ displayName }) => agentId && displayName(agentId));
  const period = PERIOD_WORD[notice.period];
  const subject = upperFirst(agent ? `${agent}'s ${period} budget` : `${period} workspace cap`);
  const isUsedUp = level === 'reached';
  return (
    <Note tone="warn" icon={isUsedUp ? 'circle-alert' : 'triangle-alert'}>
      {`${subject} is ${isUsedUp ? 'used up' : '80% used'}. ${formatProgress(metric, used, limit)}. ${whatNext(notice)} `}
      <PressableText role="link" disabled={busy} onPress={() => run(onDismiss)} style={styles.dismiss}>
        Dismiss
      </PressableText>
    </Note>
  );
}

/**
 * Only a budget that is both reached and set to pause holds requests back. A warning, or a reached
 * budget that doesn't pause, just tells when the count starts again.
 */
function whatNext({ level, onExceed, resetsAt }: BudgetNotice): string {
  const reset = formatReset(resetsAt);
  return level === 'reached' && onExceed === 'pause'
    ? `New requests wait until ${reset}, or until it's raised.`
    : `It starts again ${reset}.`;
}

const useStyles = createStyles(() => ({ dismiss: { fontWeight: '700' } }));
