/*
 * Draws a poll or a quiz: the question, a pressable row for each option, the verdict of a quiz and
 * the count of votes. What the person has picked comes from `useVotes`, which also sends a press,
 * while the counts and `closed` come from the server's state. So a tick shows at once, but bars
 * and total move when the server's news arrives. `lookOf` turns pick and correctness into the
 * colours of a row.
 */
import { StyleSheet, Text, View } from 'react-native';
import { inOrder } from '#/ui/inOrder';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { percentOf } from '../data/numbers';
import { type BlockPalette, soft, useBlockPalette } from '../palette';
import { BlockBox } from '../pieces';
import { useVotes, type VoteProps } from './votes';

/**
 * Serves both kinds, so what belongs to a quiz hangs on `isQuiz`. A quiz takes one answer: its
 * options are disabled as soon as there is a pick, even while that is being sent. If the server
 * refuses it, `picks` is empty again and the options open up.
 */
export function Poll(props: VoteProps) {
  const { block, blockId, ctx } = props;
  const styles = useStyles();
  const colours = useBlockPalette();
  const { picks, isSending, press } = useVotes(props);
  const { closed = false, votes = [] } = ctx.state[blockId] ?? {};
  // Counts votes, not people: two members who tick two options each in a multiple poll make 4
  // votes.
  const total = votes.reduce((sum, count) => sum + count, 0);
  const isQuiz = block.type === 'quiz';
  // A quiz doesn't tell whether an answer is right while that is on its way: the server may still refuse it.
  const hasAnswered = picks.length > 0 && !(isQuiz && isSending);
  const isMultiple = !isQuiz && block.multiple;
  return (
    <BlockBox>
      <Text style={styles.question}>{`${isQuiz ? 'Quiz: ' : ''}${block.question}`}</Text>
      {inOrder(block.options, (option, place) => {
        const picked = picks.includes(place);
        // Stays undefined in a quiz that was closed before the person answered, so the bars appear
        // without giving the answer away.
        const right = isQuiz && hasAnswered ? place === block.correct : undefined;
        const { line, fill } = lookOf(colours, picked, right);
        // Rounded for each option by itself, so the shares need not add up to 100: one vote on
        // each of three options shows 33% three times.
        const share = Math.round(percentOf(votes[place], total));
        return (
          <Pressable
            role={isMultiple ? 'checkbox' : 'radio'}
            aria-checked={picked}
            disabled={closed || (isQuiz && picks.length > 0)}
            onPress={() => press(place)}
            style={[styles.option, { borderColor: line }]}
          >
            {(hasAnswered || closed) && (
              <View style={styles.track}>
                <View style={{ width: `${share}%`, height: '100%', backgroundColor: fill }} />
              </View>
            )}
            <Text style={styles.text}>{`${picked ? '✓ ' : ''}${option}`}</Text>
            {(hasAnswered || closed) && <Text style={styles.share}>{`${share}%`}</Text>}
          </Pressable>
        );
      })}
      {isQuiz && hasAnswered && (
        <Text style={styles.verdict}>
          {picks[0] === block.correct ? (
            <Text style={[styles.bold, { color: colours.success }]}>Right.</Text>
          ) : (
            <Text style={[styles.bold, { color: colours.danger }]}>Not quite.</Text>
          )}
          {` ${block.explanation ?? ''}`}
        </Text>
      )}
      <Text
        style={styles.foot}
      >{`${total} ${total === 1 ? 'vote' : 'votes'}${closed ? ' · closed' : ''}`}</Text>
    </BlockBox>
  );
}

/** `right`: whether this option is the right answer of a quiz; undefined while that is still a secret. */
function lookOf(colours: BlockPalette, picked: boolean, right: boolean | undefined) {
  // The order of the cases matters. The right answer turns green whether or not it was picked,
  // then a wrong pick turns red. Wrong options that weren't picked, and the options of a poll,
  // fall through to the accent fill, where the border alone tells a pick.
  const { success, danger, accent, c } = colours;
  if (right) return { line: success, fill: soft(success) };
  if (picked && right === false) return { line: danger, fill: soft(danger) };
  return { line: picked ? accent : c.lineStrong, fill: soft(accent, '38') };
}

/**
 * The fill of `track` is the first child of an option, so the texts are painted over it.
 * `overflow` clips it to the rounded corners, and `minHeight` lets a long option grow.
 */
const useStyles = createStyles((c) => ({
  question: { ...type.body, fontWeight: '700', color: c.textStrong },
  option: {
    minHeight: 38,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 8,
    overflow: 'hidden',
  },
  // On a phone, percentages leave out the padding. This layer has none, and covers the whole option.
  track: StyleSheet.absoluteFill,
  text: { fontFamily: fonts.sans, fontSize: 14.5, lineHeight: 20, flex: 1, color: c.textBody },
  share: { ...type.small, fontVariant: ['tabular-nums'], color: c.textMuted },
  verdict: { ...type.body, color: c.textBody },
  bold: { fontWeight: '600' },
  foot: { ...type.small, color: c.textFaint },
}));
