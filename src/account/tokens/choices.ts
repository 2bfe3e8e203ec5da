/*
 * Lists what a person can choose for a token, and puts an existing token into words. The lists
 * serve both ends: the ids are what a token carries, and `scopeLine` looks the labels up again by
 * id. `lifeLine` goes by the token's state and uses only the dates that matter in it.
 */
import type { ApiToken, TokenAccess, TokenArea } from '#/core/records/account';
import { formatAgo, shortDate } from '#/core/text/format';

/** What a token can do. */
export const ACCESS: readonly { id: TokenAccess; label: string; detail: string }[] = [
  { id: 'read', label: 'Read only', detail: 'Rooms, messages, files and to-dos you can see.' },
  {
    id: 'write',
    label: 'Read and write',
    detail: 'Also post, react, upload, join rooms and add to-dos.',
  },
  {
    id: 'admin',
    label: 'Admin',
    detail: 'Also rename rooms, add and remove people, and delete files and to-dos, where you may.',
  },
];

/** What a token reaches, unless that is everything. */
export const AREAS: readonly { id: TokenArea; label: string }[] = [
  { id: 'rooms', label: 'Rooms' },
  { id: 'messages', label: 'Messages' },
  { id: 'files', label: 'Files' },
  { id: 'todos', label: 'To-dos' },
  { id: 'polls', label: 'Polls' },
  { id: 'search', label: 'Search' },
  { id: 'members', label: 'People' },
  { id: 'agents', label: 'Agents and runs' },
];

/** How long a token works: a number of days, or for good. */
export const EXPIRY = [
  { id: '7', label: '7 days' },
  { id: '30', label: '30 days' },
  { id: '90', label: '90 days' },
  { id: '365', label: '1 year' },
  { id: 'never', label: 'No expiry' },
] as const;

/**
 * Apart from 'never', each id must read as a number: `expiresAt` multiplies it, and anything else
 * would make `toISOString` throw.
 */
export type Expiry = (typeof EXPIRY)[number]['id'];

const DAY_MS = 86_400_000;

/**
 * '7' gives now + 7 × 86,400,000 ms. Days are 24 hours long, so the local time of day can shift
 * when the clocks change.
 */
export function expiresAt(choice: Expiry, now = Date.now()): string | null {
  return choice === 'never' ? null : new Date(now + Number(choice) * DAY_MS).toISOString();
}

/** "Read and write · Rooms, Messages" */
export function scopeLine({ access, areas = [] }: Pick<ApiToken, 'access' | 'areas'>): string {
  // No areas means no limit: the joined text is then empty and 'All areas' takes its place.
  const reached = areas.map((area) => labelOf(AREAS, area)).join(', ');
  return `${labelOf(ACCESS, access)} · ${reached || 'All areas'}`;
}

/** What only newer servers know stands as they write it. */
function labelOf(choices: readonly { id: string; label: string }[], id: string): string {
  return choices.find((choice) => choice.id === id)?.label ?? id;
}

/** "Made Mar 5 · Used 3 h ago · No expiry", or how it ended. */
export function lifeLine(token: ApiToken, nameOf: (memberId: string) => string, now: Date): string {
  const { memberId, revokedBy } = token;
  if (token.state === 'revoked') {
    // Whoever revoked it is named only when that wasn't the token's own member.
    const by = revokedBy && revokedBy !== memberId ? ` by ${nameOf(revokedBy)}` : '';
    return `Revoked ${dayOf(token.revokedAt, now)}${by}`;
  }
  if (token.state === 'expired') return `Expired ${dayOf(token.expiresAt, now)}`;
  const end = token.expiresAt ? `Expires ${dayOf(token.expiresAt, now)}` : 'No expiry';
  return `Made ${dayOf(token.createdAt, now)} · ${usageOf(token, now)} · ${end}`;
}

function usageOf({ lastUsedAt }: ApiToken, now: Date): string {
  return lastUsedAt ? `Used ${formatAgo(lastUsedAt, now)}` : 'Never used';
}

function dayOf(time: string | null | undefined, now: Date): string {
  // NaN and not null for a missing time, as `new Date(null)` would be a valid date in 1970 instead
  // of a dash.
  const date = new Date(time ?? Number.NaN);
  return Number.isNaN(date.getTime()) ? '—' : shortDate(date, now);
}
