import type { ReactNode } from 'react';
import { View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { radius } from '#/ui/tokens';

interface WorkCardProps {
  /** A person has to do something about it. */
  waiting?: boolean;
  children: ReactNode;
}

/** Holds what agents do for a task. */
export function WorkCard({ waiting, children }: WorkCardProps) {
  const styles = useStyles();
  return <View style={[styles.card, waiting && styles.waiting]}>{children}</View>;
}

const useStyles = createStyles((c) => ({
  card: {
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.agentLine,
    backgroundColor: c.surfaceRaised,
  },
  waiting: { borderColor: c.warningLine },
}));
