/*
 * Keeps the chosen icon in the record that `phoneAnswers` returns; where that has no `icon`,
 * changing it is refused.
 */
import { phoneAnswers } from './testing';

export function canChangeIcon(): boolean {
  return phoneAnswers().icon !== undefined;
}

export function currentIcon(): string | null {
  return phoneAnswers().icon?.name ?? null;
}

export async function setIcon(name: string): Promise<void> {
  const { icon } = phoneAnswers();
  if (!icon) throw new Error("This phone can't change app icons.");
  icon.name = name;
}
