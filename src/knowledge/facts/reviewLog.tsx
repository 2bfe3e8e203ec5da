/*
 * Shows the past reviews of one fact in a sheet, with who made them, when, and what they wrote.
 * The reviews are loaded when the sheet opens, by the id of the fact, and the fact's own text
 * above them comes from the props. So that text is there at once, while the list waits for the
 * answer.
 */
import { Text, View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import type { FactReview, KnowledgeFact } from '#/core/records/knowledge';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { CloseWhen } from '#/ui/closeWhen';
import { Hint } from '#/ui/controls/text';
import { Sheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { useKnowledgeApi } from '../knowledge';
import { NotLoaded } from '../page/notLoaded';
import { AboutFact } from './aboutFact';
import { wordsOf } from './reviewActions';

interface ReviewLogProps {
  fact: KnowledgeFact;
  /**
   * Set when the page's list no longer holds the fact as it was opened. The sheet then closes, as
   * the text at its top would be out of date.
   */
  outdated: boolean;
  onClose: () => void;
}

/** Who checked a fact, and what they found. */
export function ReviewLog({ fact, outdated, onClose }: ReviewLogProps) {
  const api = useKnowledgeApi();
  const log = useLoaded(fact.id, api.reviews);
  // Undefined and empty mean different things below: undefined is not loaded yet or failed, and
  // draws NotLoaded, while an empty list is an answer and says that there were no reviews.
  const reviews = log.value?.reviews;
  return (
    <Sheet title="Reviews" onClose={onClose}>
      <CloseWhen now={outdated} />
      <AboutFact text={fact.text} />
      {!reviews && <NotLoaded error={log.error} gone={false} reload={log.reload} />}
      {reviews?.length === 0 && (
        <Hint style={{ marginTop: 0 }}>Not reviewed yet: it was checked when it was added.</Hint>
      )}
      {reviews?.map((review) => (
        <Review key={review.id} review={review} />
      ))}
    </Sheet>
  );
}

function Review({ review }: { review: FactReview }) {
  const styles = useStyles();
  const today = useToday();
  const { action, reviewedBy, createdAt, evidence, beforeText, afterText } = review;
  const name = useWorkspaceValue(({ displayName }) => displayName(reviewedBy));
  // The earlier text is shown for an update alone, as there is no new wording to compare it with
  // after a confirmation or a removal.
  return (
    <View style={styles.review}>
      <Text style={styles.who}>
        {wordsOf(action)?.done ?? 'Reviewed'} by {name} · {formatDay(createdAt, today)}
      </Text>
      <Text style={styles.evidence}>{evidence}</Text>
      {action === 'update' && afterText ? <Text style={styles.before}>Was: {beforeText}</Text> : null}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  review: { gap: 4, marginBottom: 16 },
  who: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, fontWeight: '600', color: c.textStrong },
  evidence: { ...type.body, color: c.textBody },
  before: { ...type.small, color: c.textMuted },
}));
