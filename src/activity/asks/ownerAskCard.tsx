/*
 * Presents one ask with its origin, quote, question, requested access and reason, then either the
 * controls to answer or the outcome. `waitingOnMe` decides between the two, and also whether the
 * access rows can be ticked. The form is created here because two children share it: AccessList
 * changes the selection, and Answer reads that and handles the rest. Its key is the ask's id, so
 * what was begun belongs to the ask and not to this mounted card.
 */
import { Text, View } from 'react-native';
import type { OwnerAsk } from '#/core/records/inbox';
import { firstName, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { EventCard, EventHead, LargeText } from '#/ui/controls/eventCard';
import { Strong } from '#/ui/controls/text';
import { useForm } from '#/ui/form';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { asksForAccess, outcome, pickAll, waitingOnMe } from '../accessRules';
import type { BegunAnswer } from '../ownerAsks';
import { AccessList } from './accessList';
import { Answer } from './answer';

/** A question that an agent puts to a person on behalf of somebody else, and the place to answer it. */
export function OwnerAskCard({ ask }: { ask: OwnerAsk }) {
  const styles = useStyles();
  // The full names are for the heading. The quote and Answer get the requester's first name
  // instead.
  const { agent, requester } = useWorkspaceValue(({ displayName }) => ({
    agent: displayName(ask.agentId),
    requester: displayName(ask.requesterId),
  }));
  // `scope` alone is listed under `anew`. Mode, selection and text are the fields that must be
  // found again when the card is unmounted and comes back, as after a look at another list.
  const form = useForm(`ask:${ask.id}`, freshAnswer(ask), { anew: ['scope'] });
  const { triggerExcerpt, question, access, why } = ask;
  const open = waitingOnMe(ask);
  const look = open ? 'waiting' : 'settled';
  // Goes by the access itself and not by `kind`. It picks the icon and the heading, and whether
  // there are rows to tick; freshAnswer uses the same test, so an ask with rows opens on Allow.
  const forAccess = asksForAccess(access);
  return (
    <EventCard label={`${requester} asks through ${agent}`} look={look}>
      <EventHead icon={forAccess ? 'key-round' : 'hand'} look={look} at={ask.createdAt}>
        {ask.kind === 'owner' ? (
          <>
            <Strong>{requester}</Strong> asks <Strong>{agent}</Strong>, your agent,{' '}
            {forAccess ? 'for access' : 'a question for you'}
          </>
        ) : (
          <>
            <Strong>{agent}</Strong>, for <Strong>{requester}</Strong>, asks you
          </>
        )}
      </EventHead>
      {triggerExcerpt && (
        <View style={styles.quote}>
          <Text style={styles.quoteHead}>{firstName(requester)} wrote</Text>
          <Text style={styles.quoteText}>{triggerExcerpt}</Text>
        </View>
      )}
      {question && <LargeText>{question}</LargeText>}
      {forAccess && (
        <AccessList
          access={access}
          selection={form.fields.selection}
          disabled={!open}
          onChange={(selection) => form.set({ selection })}
        />
      )}
      {why && <Text style={styles.why}>Why: {why}</Text>}
      {open ? (
        <Answer ask={ask} agent={agent} requester={firstName(requester)} form={form} />
      ) : (
        <Outcome ask={ask} />
      )}
    </EventCard>
  );
}

/**
 * Everything asked for starts ticked, for this request only, so the person takes away instead of
 * adding. An ask for `~/books` with changes and one website starts in `allow` with all three ticks
 * set; one without access starts in `reply`, with an empty text.
 */
function freshAnswer({ access }: OwnerAsk): BegunAnswer {
  const mode = asksForAccess(access) ? 'allow' : 'reply';
  return { mode, selection: pickAll(access), scope: 'request', text: '' };
}

/**
 * Shown whenever the ask isn't waiting on this person. The cross stands for declined or cancelled,
 * and any other status gets the check mark. Without a `decidedAt` the words stand alone, with no
 * dot or time.
 */
function Outcome({ ask }: { ask: OwnerAsk }) {
  const { c } = useTheme();
  const styles = useStyles();
  const today = useToday();
  const words = useWorkspaceValue(({ displayName }) => outcome(ask, displayName));
  const refused = ask.status === 'declined' || ask.status === 'cancelled';
  return (
    <View style={styles.outcome}>
      <Icon name={refused ? 'x' : 'circle-check'} size={14} color={c.textMuted} style={styles.outcomeIcon} />
      <Text style={styles.outcomeText}>
        {words}
        {ask.decidedAt && ` · ${formatTime(ask.decidedAt, today)}`}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  quote: { gap: 2, paddingLeft: 10, borderLeftWidth: 2, borderLeftColor: c.lineStrong },
  quoteHead: { ...type.small, color: c.textFaint },
  quoteText: { ...type.body, color: c.textBody },
  why: { ...type.small, color: c.textMuted },
  outcome: { flexDirection: 'row', gap: 7 },
  outcomeIcon: { marginTop: 1.5 },
  outcomeText: { ...type.small, flex: 1, color: c.textMuted },
}));
