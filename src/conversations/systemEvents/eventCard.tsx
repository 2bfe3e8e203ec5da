import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { GoldEdge } from '#/ui/controls/card';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface EventCardProps {
  /** What a screen reader says of the card as a whole. */
  label?: string;
  /** "waiting" for the person, "agent" while an agent has something planned, "settled" once nothing is left to do. */
  look?: 'waiting' | 'agent' | 'settled';
  children: ReactNode;
}

/** The frame of something that happened and can be acted on in the conversation. */
export function EventCard({ label, look, children }: EventCardProps) {
  const styles = useStyles();
  return (
    <View role={label ? 'group' : undefined} aria-label={label} style={[styles.card, look && styles[look]]}>
      {look === 'waiting' && <GoldEdge />}
      {children}
    </View>
  );
}

/** Stands where a card's own record is missing or not there yet. */
export function PlainEventCard({ body }: { body: string }) {
  const styles = useStyles();
  return (
    <EventCard>
      <Text style={styles.body}>{body}</Text>
    </EventCard>
  );
}

const useStyles = createStyles((c) => ({
  card: {
    gap: 8,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
    overflow: 'hidden',
  },
  waiting: { borderColor: c.warningLine },
  agent: { borderColor: c.agentLine, backgroundColor: c.agentWash },
  settled: { opacity: 0.85 },
  body: { ...type.body, color: c.textBody },
}));
