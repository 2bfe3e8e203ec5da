import { useState } from 'react';
import { useWorkspaceValue } from '#/core/workspace/context';
import { CloseWhen } from '#/ui/closeWhen';
import { Sheet } from '#/ui/sheet';
import { waitingOnMe } from '../accessRules';
import { useOwnerAsks } from '../ownerAsks';
import { OwnerAskCard } from './ownerAskCard';

/** Where the person answers an ask that stands in a conversation. */
export function AnswerSheet() {
  const { answering, openAnswer } = useOwnerAsks();
  return answering ? <Answering askId={answering} onClose={() => openAnswer(undefined)} /> : null;
}

/** Closes once anybody has answered, or when a notification leads to another conversation or thread. */
function Answering({ askId, onClose }: { askId: string; onClose: () => void }) {
  const ask = useOwnerAsks().asks.find(({ id }) => id === askId);
  const place = useWorkspaceValue(({ state }) => state.activeThreadId ?? state.activeConversationId);
  const [openedIn] = useState(place);
  return (
    <Sheet onClose={onClose}>
      <CloseWhen now={!ask || !waitingOnMe(ask) || place !== openedIn} />
      {ask && <OwnerAskCard ask={ask} />}
    </Sheet>
  );
}
