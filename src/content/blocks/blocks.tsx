/*
 * Draws a message's public blocks first, then one dismissible box for each answer that
 * useOwnAnswers returns. Each answer is passed on with the message's own id and room id, which
 * replace fields of the same name in it.
 */
import { View } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { RelayFrame } from '../cards/relayFrame';
import { useBlockContext, useOwnAnswers } from './acting';
import { Shielded } from './blockView';
import { OwnBox } from './ownBox';
import { BlockList, PrivateAnswerBlocks } from './readOnly';

const GAP = 10;

/** The structured content of a message, with what its author answered to this person alone. */
export function Blocks({ message }: { message: MessageRecord }) {
  const { id: messageId, roomId, blocks = [], bot, card } = message;
  const ctx = useBlockContext(message);
  const { answers, dismiss } = useOwnAnswers(message);
  const content = (
    <>
      <Shielded item={blocks}>
        <BlockList blocks={blocks} prefix="b" ctx={ctx} />
      </Shielded>
      {answers.map((answer) => (
        <OwnBox key={answer.key} line="Only you can see this" onDismiss={() => dismiss(answer.key)}>
          <PrivateAnswerBlocks answer={{ ...answer, messageId, roomId }} />
        </OwnBox>
      ))}
    </>
  );
  // The coloured frame needs both a bot and a card. Its tone is the card's own, else that of the
  // card's state, else neutral.
  if (!bot || !card) return <View style={{ gap: GAP, marginTop: 4 }}>{content}</View>;
  return (
    <RelayFrame tone={card.tone ?? card.state?.tone ?? 'neutral'} padding={12} gap={GAP}>
      {content}
    </RelayFrame>
  );
}
