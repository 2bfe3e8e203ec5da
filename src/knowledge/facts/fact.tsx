/*
 * Draws the card of one fact: its text, its origin, when it was checked, who looks after it, and
 * the buttons for it. The card changes nothing itself. A button hands the name of a sheet to
 * onOpen, and the section that holds the card opens that sheet. Names and "me" are read from the
 * workspace, while the days are counted from today, or from this moment for a review that is due.
 */
import { Text, View } from 'react-native';
import type { KnowledgeFact } from '#/core/records/knowledge';
import { formatDay } from '#/core/text/format';
import { useNow, useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Button } from '#/ui/controls/button';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { Pill } from '../page/pill';
import { dueText } from '../text/dueText';
import { FactOrigin } from './factOrigin';
import type { FactSheet } from './typed';

interface FactProps {
  fact: KnowledgeFact;
  /** Whether the member may edit the page. */
  canEdit: boolean;
  /**
   * Gets the name of the sheet alone; the caller must add which fact it is for.
   */
  onOpen: (sheet: FactSheet) => void;
}

/** One statement, how it stands with it, and what the member may do about it. */
export function Fact({ fact, canEdit, onOpen }: FactProps) {
  const styles = useStyles();
  const { text, ownerId, review, evidence, context } = fact;
  const due = review === 'due';
  // Whoever looks after a fact may review it even without the right to edit the page. Editing it
  // takes canEdit, and the log is open to everybody who sees the card.
  const keeps = useWorkspaceValue(({ me }) => ownerId === me.id);
  // Evidence that is exactly "Added" is left out, since quoting it would tell the reader nothing
  // about the fact.
  return (
    <View style={[styles.fact, due && styles.due]}>
      <Text selectable style={styles.text}>
        {text}
      </Text>
      {context && <FactOrigin context={context} />}
      <View style={styles.state}>
        <Checked fact={fact} />
        <Keeper id={ownerId} />
      </View>
      {evidence && evidence !== 'Added' ? <Text style={styles.evidence}>“{evidence}”</Text> : null}
      <View style={styles.buttons}>
        {(canEdit || keeps) && (
          <Button
            size="sm"
            variant={due ? 'primary' : 'secondary'}
            icon="circle-check"
            onPress={() => onOpen('review')}
          >
            Review
          </Button>
        )}
        {canEdit && (
          <Button
            size="sm"
            variant="ghost"
            icon="pencil"
            accessibilityLabel="Edit fact"
            onPress={() => onOpen('edit')}
          >
            Edit
          </Button>
        )}
        <Button
          size="sm"
          variant="ghost"
          icon="history"
          accessibilityLabel="Its reviews"
          onPress={() => onOpen('log')}
        >
          Reviews
        </Button>
      </View>
    </View>
  );
}

/** When the fact was checked last, or is to be. One that isn't established was never checked. */
function Checked({ fact }: { fact: KnowledgeFact }) {
  const { review, dueAt, validatedAt, validatedBy, createdAt, context } = fact;
  const today = useToday();
  // Stays null when nobody is recorded as the checker. The two texts below fill that in
  // differently: a fact that isn't established then says "by an agent", and a checked one names
  // nobody.
  const by = useWorkspaceValue(({ displayName }) => validatedBy && ` by ${displayName(validatedBy)}`);
  // Must come before the question of whether a review is due: a fact that isn't established shows
  // the day it was added, even if its review is 'due'. A fact without a context counts as
  // established and goes on to the lines below.
  if (context && context.status !== 'established') {
    return <Pill text={`Added ${formatDay(createdAt, today)}${by || ' by an agent'}`} />;
  }
  // A component of its own, because a hook can't be called under a condition: this way useNow runs
  // just for the facts that are due.
  if (review === 'due') return <Due at={dueAt} />;
  return <Pill text={`Checked ${formatDay(validatedAt, today)}${by ?? ''}`} />;
}

/** Counts the days from this very moment, and not from a time earlier today. */
function Due({ at }: { at: string }) {
  const now = useNow();
  return <Pill tone="gold" text={`Review due ${dueText(at, now)}`} />;
}

function Keeper({ id }: { id: string | null }) {
  const styles = useStyles();
  const { keeper, isMe } = useWorkspaceValue(({ member, me }) => ({
    keeper: member(id),
    isMe: id === me.id,
  }));
  // Nobody looks after the fact, or the person can't be found in the workspace. Either way the
  // line is left out, and the pill stands alone.
  if (!keeper) return null;
  const { displayName, handle, kind, photoUrl } = keeper;
  return (
    <View style={styles.keeper}>
      <Avatar name={displayName} handle={handle} kind={kind} photo={photoUrl} size={16} />
      <Text numberOfLines={1} style={styles.keeperName}>
        {isMe ? 'You look after it' : `${displayName} looks after it`}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  fact: {
    gap: 10,
    paddingTop: 14,
    paddingBottom: 10,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radius.xl,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  due: { borderColor: c.warningLine, backgroundColor: c.warningSoft },
  text: { ...type.bodyLg, color: c.textStrong },
  state: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: 6, columnGap: 10 },
  keeper: { flexDirection: 'row', alignItems: 'center', gap: 6, flexShrink: 1 },
  keeperName: { ...type.small, flexShrink: 1, color: c.textMuted },
  evidence: { ...type.small, color: c.textMuted },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
}));
