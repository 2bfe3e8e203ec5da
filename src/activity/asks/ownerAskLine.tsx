/*
 * Shows an ask at the message that raised it, in a form that depends on who looks and how far it
 * has come. The requester first confirms that it may be sent; after that there is a status line,
 * with Answer for the person it waits on or Cancel for the requester. Status and summary come from
 * the stub on the message, while the shared asks supply the full question and say whether it waits
 * on this person. Actions go through useOwnerAsks, and the line changes once the message does.
 */
import type { OwnerAskStub } from '#/core/records/inbox';
import type { MessageRecord } from '#/core/records/messages';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { EventCard, EventHead, LargeText } from '#/ui/controls/eventCard';
import { Strong } from '#/ui/controls/text';
import { useToast } from '#/ui/toast';
import { useOwnerAsks } from '../ownerAsks';
import { untilTold } from '../untilTold';
import { ConfirmButtons } from './confirmButtons';
import { StatusLine } from './statusLine';

/**
 * A question that an agent's work raised for a person, where it came up. What became of it comes with the message,
 * not with what a call answers.
 */
export function OwnerAskLine({ message }: { message: MessageRecord }) {
  const ask = message.system?.ownerAsk;
  const mine = useWorkspaceValue(({ me }) => me.id === ask?.requesterId);
  if (!ask) return null;
  return mine && ask.status === 'pending_confirm' ? (
    <Confirm ask={ask} />
  ) : (
    <Standing ask={ask} mine={mine} />
  );
}

/** An agent asks a teammate only if the person for whom it works agrees. */
function Confirm({ ask }: { ask: OwnerAskStub }) {
  const toast = useToast();
  const { asks, confirm } = useOwnerAsks();
  const target = useTarget(ask);
  const agent = useWorkspaceValue(({ displayName }) => displayName(ask.agentId));
  // The stub carries just a summary. It stands in while the ask isn't in the shared list, or when
  // its question is empty.
  const question = asks.find(({ id }) => id === ask.id)?.question;
  return (
    <EventCard label={`${agent} wants to ask ${target}`} look="agent">
      <EventHead icon="send" look="agent">
        <Strong>{agent}</Strong> wants to ask <Strong>{target}</Strong>
      </EventHead>
      <LargeText>{question || ask.summary}</LargeText>
      <ConfirmButtons
        no="Don't send"
        yes={`Send to ${target}`}
        onAnswer={async (send) => {
          // The toast waits for the call, so a failed one never claims that the question was sent.
          await confirm(ask.id, send);
          toast.show(send ? `Sent to ${target}` : 'Not sent');
        }}
      />
    </EventCard>
  );
}

function Standing({ ask, mine }: { ask: OwnerAskStub; mine: boolean }) {
  const toast = useToast();
  const { waiting, openAnswer, cancel } = useOwnerAsks();
  const { busy, run } = useBusy();
  const target = useTarget(ask);
  const { id, kind, status, summary, outcome } = ask;

  // Tested before `waiting`, so a settled message shows its outcome even if the shared list still
  // holds the ask.
  if (status !== 'open' && status !== 'pending_confirm') {
    const refused = status === 'declined' || status === 'cancelled';
    return <StatusLine icon={refused ? 'circle-slash' : 'circle-check'}>{outcome || 'Settled'}</StatusLine>;
  }
  // The wait at the end is part of what `run` covers: Cancel stays disabled after the call, until
  // `untilTold` is through, and can't be pressed again in between.
  const takeBack = async () => {
    await cancel(id);
    toast.show('Cancelled');
    await untilTold();
  };
  // Comes before the requester's case: somebody who is both the requester and the one waited on
  // gets Answer, not Cancel. Answer sets the id for which AnswerSheet opens.
  if (waiting.some((one) => one.id === id)) {
    return (
      <StatusLine icon="clock" action={{ label: 'Answer', onPress: () => openAnswer(id) }}>
        {`Waiting for you · ${summary}`}
      </StatusLine>
    );
  }
  // Cancel is for the requester of an open ask, since a pending one shows them Confirm instead.
  // With Ben as target, kind `owner` reads "Waiting for Ben", and others "Waiting for Ben's
  // answer".
  return (
    <StatusLine
      icon="clock"
      action={mine ? { label: 'Cancel', disabled: busy, onPress: () => run(takeBack) } : undefined}
    >
      {`Waiting for ${target}${kind === 'owner' ? '' : "'s answer"} · ${summary}`}
    </StatusLine>
  );
}

/**
 * A hook, so Standing calls it ahead of its early returns, even where the name isn't used.
 */
function useTarget({ targetId }: OwnerAskStub): string {
  return useWorkspaceValue(({ displayName }) => firstName(displayName(targetId)));
}
