import { randomBytes } from 'node:crypto';

/** Such as "msg_k3x9q0v7t2ab": letters and digits only, so that an id never changes a path. */
export function newId(kind: string): string {
  return `${kind}_${randomText(12)}`;
}

export function randomText(length: number): string {
  const letters = 'abcdefghijkmnpqrstuvwxyz23456789';
  return Array.from(randomBytes(length), (byte) => letters[byte % letters.length]).join('');
}

/** In the form that people read aloud: "K7QD-M2XP". */
export function newInviteCode(): string {
  const text = randomText(8).toUpperCase();
  return `${text.slice(0, 4)}-${text.slice(4)}`;
}
