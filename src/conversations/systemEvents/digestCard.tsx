/*
 * Sums up what an agent handled in a person's absence. DigestCard takes the digest from the
 * message itself, so nothing is loaded here, and draws its time span followed by one Item for each
 * entry in the given order. Item looks up who asked, turns the outcome into a badge and leads to
 * the message in its conversation. Without a digest the card falls back to the message's body.
 */
import { Text, View } from 'react-native';
import type { MessageRecord, StandInDigestItem } from '#/core/records/messages';
import { firstName, formatMoment, formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { EventCard, PlainEventCard } from '#/ui/controls/eventCard';
import { Badge, type BadgeTone } from '#/ui/controls/marks';
import { openMessage } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

/**
 * Keyed by an item's `outcome`. An outcome without an entry still gets a badge, since Item makes
 * one from the raw word.
 */
const DIGEST_OUTCOMES: ReadonlyMap<string, { label: string; tone: BadgeTone }> = new Map([
  ['answered', { label: 'Replied', tone: 'ok' }],
  ['away_note', { label: 'Away note', tone: 'neutral' }],
  ['skipped', { label: 'Stayed out', tone: 'outline' }],
  ['failed', { label: "Couldn't reply", tone: 'danger' }],
  ['blocked', { label: 'Held back', tone: 'danger' }],
]);

/** What the agent that answers for the person met while they were away. */
export function DigestCard({ message }: { message: MessageRecord }) {
  const styles = useStyles();
  const today = useToday();
  const digest = message.system?.digest;
  // Has to come after the hooks above, so that their order stays the same if the digest appears
  // later.
  if (!digest) return <PlainEventCard body={message.body} />;
  // An empty digest still shows its time span, with a sentence in place of the list. The line
  // between entries belongs to the later one, so three entries get two lines and none stands above
  // the first. `messageId` is the key and must not occur twice in one digest.
  return (
    <EventCard>
      <View style={styles.top}>
        <Text role="heading" aria-level={2} style={styles.title}>
          While you were away
        </Text>
        <Text style={styles.window}>
          {formatMoment(digest.from, today)} – {formatMoment(digest.to, today)}
        </Text>
      </View>
      {digest.items.length === 0 && <Text style={styles.quiet}>Nobody needed you.</Text>}
      {digest.items.map((item, index) => (
        <View key={item.messageId} style={[styles.item, index > 0 && styles.separated]}>
          <Item item={item} />
        </View>
      ))}
    </EventCard>
  );
}

/**
 * A component of its own, because it calls hooks for each entry, which the callback of `map` could
 * not do.
 */
function Item({ item }: { item: StandInDigestItem }) {
  const styles = useStyles();
  const today = useToday();
  const asker = useWorkspaceValue(({ displayName }) => firstName(displayName(item.askedBy)));
  // For an unlisted outcome such as "timed_out" the badge reads "timed out" in the neutral tone.
  const { label, tone } = DIGEST_OUTCOMES.get(item.outcome) ?? {
    label: item.outcome.replaceAll('_', ' '),
    tone: 'neutral',
  };
  // Question and answer are cut after three lines each; "Open" leads to the message itself.
  return (
    <>
      <View style={styles.head}>
        <Text style={styles.asker}>{asker}</Text>
        <Text numberOfLines={1} style={styles.where}>
          {item.where} · {formatTime(item.at, today)}
        </Text>
        <Badge tone={tone}>{label}</Badge>
      </View>
      <Text numberOfLines={3} style={styles.question}>
        “{item.question}”
      </Text>
      {item.answer ? (
        <Text numberOfLines={3} style={styles.quiet}>
          {item.answer}
        </Text>
      ) : null}
      <Button
        variant="ghost"
        size="sm"
        icon="arrow-right"
        onPress={() => openMessage(item.roomId, item.messageId, item.parentId)}
        style={styles.open}
      >
        Open
      </Button>
    </>
  );
}

/**
 * `where` takes the width left in the head row, which pushes the badge to the far edge and cuts a
 * long place name before it can crowd the badge out.
 */
const useStyles = createStyles((c) => ({
  top: { marginBottom: 4 },
  title: { fontFamily: fonts.sans, fontSize: 17, lineHeight: 22, fontWeight: '600', color: c.textStrong },
  window: { ...type.meta, color: c.textFaint, marginTop: 2 },
  quiet: { ...type.small, color: c.textMuted },
  item: { gap: 4 },
  separated: { borderTopWidth: 1, borderTopColor: c.lineFaint, paddingTop: 10 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 7 },
  asker: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  where: { ...type.meta, color: c.textFaint, flex: 1 },
  question: { ...type.body, color: c.textBody },
  // The button's words stand in line with the text above, and its height reaches into the space around.
  open: { marginLeft: -14, marginBottom: -4 },
}));
