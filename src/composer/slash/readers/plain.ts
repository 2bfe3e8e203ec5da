import { refused, understood } from '../results';
import type { ReadResult } from '../types';

export type NoArgs = Record<string, never>;

/** For commands that take nothing after their name. */
export function readNothing(name: string): (rest: string) => ReadResult<NoArgs> {
  return (rest) => (rest.trim() ? refused(`/${name} doesn't take anything after it.`) : understood({}));
}

export interface TextArgs {
  /** May be empty. */
  text: string;
}

/** For commands that take whatever is typed. */
export function readText(rest: string): ReadResult<TextArgs> {
  return understood({ text: rest.trim() });
}
