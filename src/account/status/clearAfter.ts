/** When a status clears by itself, in the order in which it is offered. */
export const CLEAR_AFTER = {
  never: "Don't clear",
  '30m': '30 minutes',
  '1h': '1 hour',
  '4h': '4 hours',
  today: 'Today',
  week: 'This week',
  custom: 'Choose a date and time',
} as const;

export type ClearAfter = keyof typeof CLEAR_AFTER;

export const CHOICES = Object.keys(CLEAR_AFTER) as ClearAfter[];

interface CommonStatus {
  emoji: string;
  text: string;
  clears: ClearAfter;
}

export const COMMON: readonly CommonStatus[] = [
  { emoji: '🗓️', text: 'In a meeting', clears: '1h' },
  { emoji: '🚌', text: 'Commuting', clears: '30m' },
  { emoji: '🤒', text: 'Out sick', clears: 'today' },
  { emoji: '🌴', text: 'On vacation', clears: 'never' },
  { emoji: '🏡', text: 'Working remotely', clears: 'today' },
];

const MINUTES: Partial<Record<ClearAfter, number>> = { '30m': 30, '1h': 60, '4h': 240 };

/** The end of a status that is set now, or null when it stays. Weeks end on Sunday. */
export function expiryFor(choice: ClearAfter, custom: Date | null, now = new Date()): Date | null {
  const minutes = MINUTES[choice];
  if (minutes) return new Date(now.getTime() + minutes * 60_000);
  if (choice === 'today') return endOfDay(now, 0);
  if (choice === 'week') return endOfDay(now, (7 - now.getDay()) % 7);
  return choice === 'custom' ? custom : null;
}

function endOfDay(now: Date, daysAhead: number): Date {
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + daysAhead, 23, 59, 59);
}
