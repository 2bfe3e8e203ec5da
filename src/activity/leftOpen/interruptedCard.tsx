/*
 * Lets the person decide about a run that stopped midway: resume it, start it again or leave it.
 * The three choices end in one function, which calls the server, shows the matching toast and
 * waits for untilTold. Starting again may first go through an alert that lists the warnings. The
 * body tells how far the run came and why a button may be disabled.
 */
import { WishText } from '#/content/runs/wish';
import type { InterruptedRun } from '#/core/records/runs';
import { lowerFirst } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { useToast } from '#/ui/toast';
import { untilTold } from '../untilTold';
import { LeftOpenCard, Remark, Warning } from './leftOpenCard';

/**
 * The keys are the actions sent to the server, and they also type the argument of recover, so a
 * new action needs its toast here.
 */
const DONE = {
  resume: 'Resumed where it stopped',
  restart: 'Started again',
  leave: 'Left as it was',
};

/** A run that was cut short. */
export function InterruptedCard({ item }: { item: InterruptedRun }) {
  // Uncertain actions and restart warnings may be absent, which counts as none.
  const { run, task, where, uncertainActions = 0, restartWarnings = [], resumeBlockedBy } = item;
  const { api, agent } = useWorkspaceValue(({ api, displayName }) => ({
    api,
    agent: displayName(run.agentMemberId),
  }));
  const toast = useToast();
  // Named work here because run is already the interrupted run.
  const { busy, run: work } = useBusy();

  // The toast follows the server's answer, so a failed call shows no success. The wait after it
  // keeps the buttons from taking another decision while the card is still shown.
  const recover = (action: keyof typeof DONE, acknowledge = false) =>
    work(async () => {
      await api.recoverRun(run.id, action, acknowledge);
      toast.show(DONE[action]);
      await untilTold();
    });
  const restart = () => {
    // Without warnings the restart goes out at once, with acknowledge false. Otherwise only the
    // alert's second button sends it, with acknowledge true; Cancel sends nothing.
    if (restartWarnings.length === 0) return recover('restart');
    return askAlert({
      title: 'Start again anyway?',
      message: restartWarnings.join('\n\n'),
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Start again anyway', onPress: () => recover('restart', true) },
      ],
    });
  };
  // What the run did elsewhere must not be done twice.
  const uncertain = uncertainActions > 0;

  // One uncertain action disables both Resume and Start again, and only Leave it remains. A reason
  // in resumeBlockedBy disables Resume alone, so the run can still be started again.
  return (
    <LeftOpenCard
      icon="plug-zap"
      title={`${agent} was interrupted ${task ? `on “${task.title}”` : `in ${where}`}`}
      actions={
        <>
          <Button
            variant="agent"
            size="sm"
            icon="forward"
            busy={busy}
            disabled={uncertain || Boolean(resumeBlockedBy)}
            onPress={() => recover('resume')}
          >
            Resume
          </Button>
          <Button
            variant="secondary"
            size="sm"
            icon="rotate-ccw"
            disabled={busy || uncertain}
            onPress={restart}
          >
            Start again
          </Button>
          <Button variant="ghost" size="sm" disabled={busy} onPress={() => recover('leave')}>
            Leave it
          </Button>
        </>
      }
    >
      <Story item={item} />
      {uncertain && (
        <Warning>
          {uncertainActions === 1
            ? 'A pull request it was opening'
            : `${uncertainActions} things it did outside Wickloft`}{' '}
          may or may not exist. Check with GitHub on its task first, so nothing's done twice.
        </Warning>
      )}
      {restartWarnings.map((warning) => (
        <Warning key={warning}>{warning}</Warning>
      ))}
      {resumeBlockedBy && <Remark>Can't resume: {lowerFirst(resumeBlockedBy)}</Remark>}
    </LeftOpenCard>
  );
}

/** How far the run came. */
function Story({ item: { run, task, text, lastActivity, worktree } }: { item: InterruptedRun }) {
  // The error may be empty, and then the outcome is called unknown. The wish, the last activity
  // and the working copy appear only when they are there.
  return (
    <>
      <Remark>
        {run.error || "Its outcome isn't known."} It may have done part of it. Nothing is redone until you
        decide.
      </Remark>
      {text && <WishText text={text} agentId={run.agentMemberId} title={task?.title} />}
      {lastActivity && <Remark quiet>Last seen: {lastActivity}</Remark>}
      {worktree && (
        <Remark quiet>
          Its working copy, {worktree.branch}
          {worktree.uncommitted > 0 && ` with ${worktree.uncommitted} changes not committed,`} is on{' '}
          {worktree.computerName}.
        </Remark>
      )}
    </>
  );
}
