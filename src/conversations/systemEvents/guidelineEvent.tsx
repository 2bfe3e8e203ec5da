/*
 * Puts a change to the guidelines or to the answering agent into one line: who did it, in bold,
 * then what guidelineWords makes of the event.
 */
import { Text } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { EventLine } from './eventLine';
import { guidelineWords } from './wording';

/** Somebody changed what agents are told here, or which of them answers by itself. */
export function GuidelineEvent({ message: { system, createdAt } }: { message: MessageRecord }) {
  // Both values come from one read of the workspace. Without `system` there are no words.
  const { actor, words } = useWorkspaceValue((workspace) => ({
    actor: system?.actorId === workspace.me.id ? 'You' : firstName(workspace.displayName(system?.actorId)),
    words: system && guidelineWords(system, workspace),
  }));
  // Any event other than `guideline_updated` gets the at sign.
  return (
    <EventLine
      icon={system?.event === 'guideline_updated' ? 'file-text' : 'at-sign'}
      lines={2}
      at={createdAt}
    >
      <Text>
        <Text style={{ fontWeight: '600' }}>{actor}</Text> {words}
      </Text>
    </EventLine>
  );
}
