/*
 * Gives the words for a remembered fact's scope and expiry, decides who may remove it, and reduces
 * an edit to the fields that changed. A fact without a scope, or with an unknown one, is labelled
 * as the owner's.
 */
import type { MemoryFact, MemoryScope } from '#/core/records/agents';

const DAY_MS = 86_400_000;

const SCOPES: Record<MemoryScope, string> = {
  owner: 'Owner only',
  workspace: 'Shared with the workspace',
  conversation: 'For you, in one conversation',
  project: 'For a project',
};

export const EXPIRY_CHOICES = [
  { value: 'keep', label: 'Keep its expiry' },
  { value: 'never', label: "Doesn't expire" },
  { value: '30', label: 'Expires in 30 days' },
  { value: '90', label: 'Expires in 90 days' },
  { value: '365', label: 'Expires in a year' },
] as const;

export type ExpiryChoice = (typeof EXPIRY_CHOICES)[number]['value'];

export function memoryScopeLabel({ scope = 'owner' }: Pick<MemoryFact, 'scope'>): string {
  return SCOPES[scope] ?? SCOPES.owner;
}

/** People see a fact from one conversation only when it belongs to them: they may always remove it. */
export function mayForget(
  { scope = 'owner' }: Pick<MemoryFact, 'scope'>,
  ownsAgent: boolean,
  managesAgent: boolean,
): boolean {
  if (scope === 'conversation') return true;
  return scope === 'owner' ? ownsAgent : managesAgent;
}

/** What to send for an edited fact, or null when nothing changed. */
export function memoryChange(
  fact: Pick<MemoryFact, 'content'>,
  text: string,
  expiry: ExpiryChoice,
  now = Date.now(),
): { content?: string; expiresAt?: string | null } | null {
  const content = text.trim();
  // Spreading '' or false adds no key, so blank or unchanged text leaves `content` out. A missing
  // `expiresAt` means it wasn't touched, while null means no expiry.
  const change = {
    ...(content && content !== fact.content && { content }),
    ...(expiry !== 'keep' && { expiresAt: expiryDate(expiry, now) }),
  };
  return Object.keys(change).length > 0 ? change : null;
}

function expiryDate(expiry: Exclude<ExpiryChoice, 'keep'>, now: number): string | null {
  // '30' with `now` at 0 is 30 × 86,400,000 ms, which gives 1970-01-31T00:00:00.000Z.
  return expiry === 'never' ? null : new Date(now + Number(expiry) * DAY_MS).toISOString();
}
