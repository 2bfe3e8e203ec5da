/*
 * Shows, below a message, the forms and answers that relays returned to the user's own actions on
 * it. Both come from one shared store, and dismissing or opening an entry goes back to that store
 * by its key. A cheap outer component decides whether there is anything for the message; the inner
 * one picks out the entries and draws forms before answers.
 */
import { View } from 'react-native';
import type { MessageRecord } from '#/core/records/messages';
import { useSourceValue } from '#/core/source';
import { useWorkspaceValue } from '#/core/workspace/context';
import { PressableText } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { OwnBox } from '../blocks/ownBox';
import { PrivateAnswerBlocks } from '../blocks/readOnly';
import { dismissActionAnswer, dismissWaitingForm, openWaitingForm, shownActions } from './store';
import type { ActionTarget } from './types';

/** What relays answered to the user's own actions on a message. Nobody else sees it. */
export function MessageActionAnswers({ message }: { message: MessageRecord }) {
  // Every message in a list runs this, and hardly any has such answers.
  const has = useSourceValue(shownActions, ({ waiting, answers }) =>
    [...waiting, ...answers].some(({ messageId }) => messageId === message.id),
  );
  // The styles, the user's id and the filtered lists are read in a component of their own, so
  // messages without entries skip that work.
  return has ? <OwnAnswers message={message} /> : null;
}

function OwnAnswers({ message }: { message: MessageRecord }) {
  const styles = useStyles();
  const meId = useWorkspaceValue(({ me }) => me.id);
  // The check above goes by message alone. Here the viewer has to match too, so entries kept for
  // another user id stay hidden.
  const isHere = ({ messageId, viewerId }: ActionTarget) => messageId === message.id && viewerId === meId;
  // Forms not yet opened appear as a link with their title, while answers are drawn in full.
  const waiting = useSourceValue(shownActions, (shown) => shown.waiting.filter(isHere));
  const answers = useSourceValue(shownActions, (shown) => shown.answers.filter(isHere));

  return (
    <View style={{ gap: 8 }}>
      {waiting.map(({ key, relay, modal }) => (
        <OwnBox
          key={key}
          line={`${relay.name} has a form for you · only you can see this`}
          onDismiss={() => dismissWaitingForm(key)}
        >
          <PressableText role="link" onPress={() => openWaitingForm(key)} style={styles.link}>
            Open “{modal.title}”
          </PressableText>
        </OwnBox>
      ))}
      {answers.map((answer) => (
        <OwnBox
          key={answer.key}
          line={`${answer.relay.name} · only you can see this`}
          onDismiss={() => dismissActionAnswer(answer.key)}
        >
          <PrivateAnswerBlocks answer={answer} />
        </OwnBox>
      ))}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  link: {
    fontFamily: fonts.sans,
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '500',
    textDecorationLine: 'underline',
    color: c.textStrong,
  },
}));
