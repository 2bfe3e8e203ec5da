import * as Haptics from 'expo-haptics';
import type { Feedback } from './types';

const play: Record<Feedback, () => Promise<void>> = {
  light: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light),
  medium: () => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Medium),
  selection: () => Haptics.selectionAsync(),
  success: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Success),
  warning: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Warning),
  error: () => Haptics.notificationAsync(Haptics.NotificationFeedbackType.Error),
};

/** A short buzz under the finger. On a phone that can't buzz nothing happens. */
export function tapFeedback(kind: Feedback = 'light'): void {
  play[kind]().catch(() => {});
}
