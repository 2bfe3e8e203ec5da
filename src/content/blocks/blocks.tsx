import { View } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { useBlockContext, useOwnAnswers } from './acting';
import { OwnBox } from './ownBox';
import { BlockList, PrivateAnswerBlocks } from './readOnly';

/** The structured content of a message, with what its author answered to this person alone. */
export function Blocks({ message }: { message: MessageRecord }) {
  const { id: messageId, roomId, blocks = [] } = message;
  const ctx = useBlockContext(message);
  const { answers, dismiss } = useOwnAnswers(message);
  return (
    <View style={{ gap: 10, marginTop: 4 }}>
      <BlockList blocks={blocks} prefix="b" ctx={ctx} />
      {answers.map((answer) => (
        <OwnBox key={answer.key} line="Only you can see this" onDismiss={() => dismiss(answer.key)}>
          <PrivateAnswerBlocks answer={{ ...answer, messageId, roomId }} />
        </OwnBox>
      ))}
    </View>
  );
}
