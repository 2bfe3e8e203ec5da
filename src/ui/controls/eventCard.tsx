import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { Icon, type IconName } from '../icon';
import { createStyles, useTheme } from '../theme';
import { fonts, type } from '../tokens';
import { GoldEdge } from './card';

/** "waiting" for the person, "agent" while an agent has something planned, "settled" once nothing is left to do. */
type Look = 'waiting' | 'agent' | 'settled';

/** "warning": it waits for the person, who has to think twice. */
type CardLook = Look | 'warning';

interface EventCardProps {
  /** What a screen reader says of the card as a whole. */
  label?: string;
  look?: CardLook;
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

interface EventHeadProps {
  icon: IconName;
  /** The look of the card. */
  look: Look;
  at?: string;
  /** What happened, with names as `Strong`. */
  children: ReactNode;
}

/** The first line of a card: what it is about, and since when. */
export function EventHead({ icon, look, at, children }: EventHeadProps) {
  const { c } = useTheme();
  const ink = { waiting: c.warningText, agent: c.agentInk, settled: c.textMuted }[look];
  const styles = useStyles();
  const today = useToday();
  return (
    <View style={styles.head}>
      <Icon name={icon} size={17} color={ink} style={styles.headIcon} />
      <Text style={styles.title}>{children}</Text>
      {at && <Text style={styles.time}>{formatTime(at, today)}</Text>}
    </View>
  );
}

/** What somebody is to decide about. */
export function LargeText({ children }: { children: ReactNode }) {
  return <Text style={useStyles().large}>{children}</Text>;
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
  warning: { borderColor: c.warningLine, backgroundColor: c.warningSoft },
  agent: { borderColor: c.agentLine, backgroundColor: c.agentWash },
  settled: { opacity: 0.85 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 9 },
  headIcon: { marginTop: 1.5 },
  title: { flex: 1, minWidth: 0, fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, color: c.textBody },
  time: { ...type.meta, lineHeight: 20, color: c.textFaint },
  large: { ...type.body, fontSize: 15.5, color: c.textStrong },
  body: { ...type.body, color: c.textBody },
}));
