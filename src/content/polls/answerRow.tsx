/*
 * Draws one answer of a poll: a bar for its share of the votes, a mark that shows whether it is
 * picked, its text, some voters' faces and the count. The row keeps no state of its own. What is
 * chosen, busy or allowed comes in as props, and presses go back out through onVote and onRemove.
 * The faces are looked up in the workspace by the ids of the voters.
 */
import { Text, View } from 'react-native';
import type { PollOption } from '#/core/records/polls';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Spinner } from '#/ui/controls/marks';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { shareOf, type WholePoll } from './rules';

interface AnswerRowProps {
  option: Required<PollOption>;
  /** Its place, from 1. */
  number: number;
  poll: WholePoll;
  chosen: boolean;
  /**
   * Swaps the mark for a spinner but doesn't block presses; only a missing onVote does that.
   */
  busy: boolean;
  /**
   * Without it the answer can be read but not pressed.
   */
  onVote?: () => void;
  /**
   * Without it the row has no button for taking the answer out.
   */
  onRemove?: () => void;
}

/** One answer of a poll, over a bar as long as its share of the votes. */
export function AnswerRow({ option, number, poll, chosen, busy, onVote, onRemove }: AnswerRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { text, votes, voterIds } = option;
  const { multiple, anonymous } = poll;
  // An answer without text is called by its place, such as 'Answer 2', and drawn fainter. The
  // screen reader's label starts with the same words.
  const label = text || `Answer ${number}`;
  // The bar comes first and is positioned absolutely, so it lies beneath the text and takes no
  // room; a share of 0.336 makes it 34% wide. The remove button stands beside the answer's
  // pressable and not inside it, so that taking an answer out doesn't also vote for it.
  return (
    <View style={[styles.row, chosen && styles.chosen]}>
      <View style={[styles.bar, { width: `${Math.round(shareOf(poll, votes) * 100)}%` }]} />
      <Pressable
        role={multiple ? 'checkbox' : 'radio'}
        aria-checked={chosen}
        aria-label={`${label}, ${plural(votes, 'vote')}${chosen ? ', your answer' : ''}`}
        disabled={!onVote}
        onPress={onVote}
        style={({ pressed }) => [styles.answer, pressed && styles.pressed]}
      >
        {busy ? (
          <View style={styles.mark}>
            <Spinner size={10} />
          </View>
        ) : (
          <Mark on={chosen} square={multiple} />
        )}
        <Text style={[styles.text, !text && styles.unwritten]}>{label}</Text>
        {!anonymous && voterIds.length > 0 && <Voters ids={voterIds} />}
        <Text style={styles.votes}>{votes}</Text>
      </Pressable>
      {onRemove && (
        <Pressable
          role="button"
          aria-label={`Take out ${text}`}
          hitSlop={4}
          onPress={onRemove}
          style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
        >
          <Icon name="x" size={15} color={c.textFaint} />
        </Pressable>
      )}
    </View>
  );
}

/** Shows whether an answer is picked; the row around it tells a screen reader. */
function Mark({ on, square }: { on: boolean; square: boolean }) {
  const { c } = useTheme();
  const styles = useStyles();
  // The order of the styles matters: a radius of 9 makes the 18 wide box a circle, and 'square'
  // then lowers it to 5 where several answers may be picked. The spinner of a busy row sits in a
  // box of the same size, so the text doesn't shift.
  return (
    <View style={[styles.mark, styles.outline, square && styles.square, on && styles.on]}>
      {on && <Icon name="check" size={12} strokeWidth={3} color={c.surfaceRoom} />}
    </View>
  );
}

function Voters({ ids }: { ids: readonly string[] }) {
  const styles = useStyles();
  // At most three faces are shown, while the number beside them counts all votes. An id may have
  // no known member, which is why the keys below come from the ids; both lists have the same
  // order.
  const voters = useWorkspaceValue(({ member }) => ids.slice(0, 3).map((id) => member(id)));
  return (
    <View style={styles.voters}>
      {voters.map((member, index) => (
        <View key={ids[index]} style={index > 0 && styles.overlapping}>
          <Avatar
            name={member?.displayName}
            handle={member?.handle}
            kind={member?.kind}
            photo={member?.photoUrl}
            size={18}
          />
        </View>
      ))}
    </View>
  );
}

/**
 * A row takes the same room whether chosen or not: margin 0.5 and border 1 add up to the 1.5 of
 * the chosen border, which has no margin. Change these together, or rows jump when picked.
 */
const useStyles = createStyles((c) => ({
  row: {
    flexDirection: 'row',
    margin: 0.5,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  chosen: { margin: 0, borderWidth: 1.5, borderColor: c.textStrong },
  bar: { position: 'absolute', top: 0, bottom: 0, left: 0, backgroundColor: c.surfaceSelected },
  answer: {
    flex: 1,
    minHeight: 38,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 9,
    paddingVertical: 7,
    paddingHorizontal: 11,
  },
  pressed: { opacity: 0.8 },
  // Without `minWidth`, a browser gives one long word all the room it wants.
  text: { ...type.body, flex: 1, minWidth: 0, lineHeight: 19, color: c.textStrong },
  unwritten: { color: c.textFaint },
  voters: { flexDirection: 'row' },
  overlapping: { marginLeft: -6 },
  votes: {
    minWidth: 16,
    fontFamily: fonts.mono,
    fontSize: 12.5,
    fontWeight: '500',
    textAlign: 'right',
    color: c.textMuted,
  },
  remove: { width: 34, marginLeft: -6, alignItems: 'center', justifyContent: 'center' },
  mark: { width: 18, height: 18, alignItems: 'center', justifyContent: 'center' },
  outline: { borderWidth: 1.5, borderRadius: 9, borderColor: c.lineStrong },
  square: { borderRadius: 5 },
  on: { borderColor: c.controlChecked, backgroundColor: c.controlChecked },
}));
