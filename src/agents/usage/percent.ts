/** How much of the whole a part is, from 0 to 100; 0 when the whole is 0. */
export function percentOf(part: number, whole: number): number {
  return whole > 0 ? Math.min(100, Math.max(0, (part / whole) * 100 || 0)) : 0;
}
