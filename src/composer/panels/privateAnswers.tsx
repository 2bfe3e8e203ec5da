import { useState, useSyncExternalStore } from 'react';
import { useWorkspaceValue } from '#/core/workspace/context';
import type { PrivateAnswer } from '../types';
import type { Writing } from '../useWriting';
import { PrivateAnswerPanel } from './privateAnswer';

interface PrivateAnswersProps {
  writing: Writing;
  /** A command stands in the box. */
  inCommand: boolean;
  /** Something else needs the room. */
  folded: boolean;
}

/** What agents were asked here for the person alone, for as long as it takes, whatever is sent meanwhile. */
export function PrivateAnswers(props: PrivateAnswersProps) {
  const { subscribe, now } = props.writing.answers;
  const asked = useSyncExternalStore(subscribe, now);
  return asked.length > 0 && <Asked asked={asked} {...props} />;
}

function Asked({
  asked,
  writing,
  inCommand,
  folded,
}: PrivateAnswersProps & { asked: readonly PrivateAnswer[] }) {
  const { answers } = writing;
  const runs = useWorkspaceValue(({ state }) => asked.map(({ runId }) => state.runs.get(runId)));
  const latest = asked.filter((_, place) => runs[place]?.ephemeral?.result).at(-1)?.runId;
  // One answer is open: the latest, or the one the person opened, until something new needs the room.
  const moment = `${folded} ${latest}`;
  const [picked, setPicked] = useState<{ runId: string; moment: string }>();
  const open = picked?.moment === moment ? picked.runId : folded ? undefined : latest;
  return asked.map((answer, place) => (
    <PrivateAnswerPanel
      key={answer.runId}
      answer={answer}
      run={runs[place]}
      inCommand={inCommand}
      folded={answer.runId !== open}
      onUnfold={() => setPicked({ runId: answer.runId, moment })}
      onInsert={(text) => {
        answers.take(answer);
        writing.add(text);
      }}
      onArrive={(text, inFront) => {
        if (answers.take(answer)) writing.receive(text, inFront);
      }}
      onClose={() => answers.take(answer)}
    />
  ));
}
