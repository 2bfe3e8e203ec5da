/*
 * Draws a poll as a card: the question, its badges, a row for each answer, a way to add one, and a
 * footer with the count. It keeps no state of its own: the poll, the picks and the work under way
 * come in as props, and presses go out through `actions`. The creator's preview uses the same view
 * without actions. What can be pressed depends on whether there are actions, whether the poll is
 * closed, and whether the person asked it.
 */
import { Text, View } from 'react-native';
import { MAX_WITH_ADDED, type PollOptionId } from '#/core/records/polls';
import { useToday } from '#/core/today';
import { Button } from '#/ui/controls/button';
import { Card, GoldEdge } from '#/ui/controls/card';
import { Badge } from '#/ui/controls/marks';
import { describe } from '#/ui/dateSheet/moments';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { AddAnswer, type AddAnswerProps } from './addAnswer';
import { AnswerRow } from './answerRow';
import { footerOf, type WholePoll } from './rules';

/** What is under way: something with one answer, or with the poll itself. */
export type PollWork = { answer: PollOptionId } | 'add' | 'close';

/**
 * The methods return nothing to the view: progress comes back through `busy`, and results come
 * back as new props.
 */
export interface PollActions {
  vote(answer: PollOptionId): void;
  remove(answer: PollOptionId): void;
  /**
   * Also reopens: the same button calls it on a closed poll, under the label "Reopen".
   */
  close(): void;
  /**
   * `busy` is left out because PollView sets it itself, from the work under way.
   */
  adding: Omit<AddAnswerProps, 'busy'>;
}

interface PollViewProps {
  poll: WholePoll;
  /** What the person picked; null while that isn't known. */
  mine: readonly PollOptionId[] | null;
  /**
   * Decided by the caller, since a poll can be closed by its time having come as well as by
   * somebody closing it.
   */
  closed: boolean;
  /** The person asked it. */
  asker: boolean;
  busy?: PollWork | null;
  /**
   * A first name ready to show. When it is null, the footer of a closed poll says that it closed
   * on time.
   */
  closedByName?: string | null;
  /** Without actions the poll can only be looked at, as in a preview. */
  actions?: PollActions;
}

export function PollView({ poll, mine, closed, asker, busy, closedByName = null, actions }: PollViewProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { question, options, allowAdding } = poll;
  // Voting and removing go through `open`, which is undefined for a closed poll and for a preview.
  // The close button uses `actions` directly, or a closed poll couldn't be reopened.
  const open = closed ? undefined : actions;
  // True only when the person can vote and is known to have picked nothing. While `mine` is null
  // its length reads as undefined, not 0, so a poll whose picks aren't known yet isn't
  // highlighted. The preview passes an empty list but has no actions, so it isn't either.
  const waits = open !== undefined && mine?.length === 0;
  // Only the asker can remove an answer, and only while it has no votes and more than two answers
  // stand. `typeof null` is 'object' too, so the `?.` on busy is needed when nothing is under way.
  // AddAnswer appears in the preview as well, where it gets no handlers.
  return (
    <Card style={[styles.card, waits && styles.waiting]}>
      {waits && <GoldEdge />}
      <View style={[styles.body, waits && styles.waitingBody]}>
        <View style={styles.head}>
          <Icon
            name="chart-column"
            size={17}
            color={waits ? c.warningText : c.textMuted}
            style={styles.headIcon}
          />
          <Text style={[styles.question, !question && styles.unwritten]}>{question || 'Your question'}</Text>
        </View>
        <Badges poll={poll} closed={closed} />
        <View style={styles.answers}>
          {options.map((option, index) => (
            <AnswerRow
              key={option.id}
              option={option}
              number={index + 1}
              poll={poll}
              chosen={mine?.includes(option.id) ?? false}
              busy={typeof busy === 'object' && busy?.answer === option.id}
              onVote={open && (() => open.vote(option.id))}
              onRemove={
                open && asker && option.votes === 0 && options.length > 2
                  ? () => open.remove(option.id)
                  : undefined
              }
            />
          ))}
          {!closed && allowAdding && options.length < MAX_WITH_ADDED && (
            <AddAnswer {...actions?.adding} busy={busy === 'add'} />
          )}
        </View>
        <View style={styles.foot}>
          <Text style={styles.footer}>{footerOf(poll, mine, closed, closedByName)}</Text>
          {actions && asker && (
            <Button
              variant="ghost"
              size="sm"
              busy={busy === 'close'}
              onPress={actions.close}
              style={styles.close}
            >
              {closed ? 'Reopen' : 'Close poll'}
            </Button>
          )}
        </View>
      </View>
    </Card>
  );
}

function Badges({ poll: { multiple, anonymous, closesAt }, closed }: Pick<PollViewProps, 'poll' | 'closed'>) {
  const styles = useStyles();
  const today = useToday();
  // An empty row would still take up a gap in the card's body, hence null when no badge applies.
  // The hooks stand above this return because React needs them called in the same order at each
  // render.
  if (!multiple && !anonymous && !closed && !closesAt) return null;
  return (
    <View style={styles.badges}>
      {multiple && <Badge tone="neutral">Multiple answers</Badge>}
      {anonymous && <Badge tone="neutral">Anonymous</Badge>}
      {closed && <Badge tone="outline">Closed</Badge>}
      {!closed && closesAt && <Badge tone="outline">{`Closes ${describe(new Date(closesAt), today)}`}</Badge>}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: { marginHorizontal: 0 },
  waiting: { borderColor: c.warningLine },
  body: { gap: 10, padding: 14 },
  waitingBody: { backgroundColor: c.warningGlow },
  head: { flexDirection: 'row', gap: 9 },
  headIcon: { marginTop: 2 },
  question: {
    flex: 1,
    fontFamily: fonts.sans,
    fontSize: 15.5,
    lineHeight: 21,
    fontWeight: '600',
    color: c.textStrong,
  },
  unwritten: { color: c.textFaint },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  answers: { gap: 6 },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  footer: { ...type.meta, flex: 1, color: c.textMuted },
  close: { marginVertical: -6, marginRight: -8 },
}));
