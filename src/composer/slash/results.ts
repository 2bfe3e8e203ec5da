import type { ReadResult } from './types';

export function understood<Value>(value: Value): ReadResult<Value> {
  return { ok: true, value };
}

/** `error` is a finished sentence for the person. */
export function refused(error: string): { ok: false; error: string } {
  return { ok: false, error };
}
