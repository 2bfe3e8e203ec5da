/** Fits any number of levels to `length` bars: a bar for several shows their loudest, a few are stretched. */
export function resample(values: readonly number[], length: number): number[] {
  const share = values.length / length;
  return Array.from({ length }, (_, bar) => {
    if (values.length === 0) return 12;
    const start = Math.floor(bar * share);
    const end = Math.max(start + 1, Math.floor((bar + 1) * share));
    return Math.max(0, ...values.slice(start, end));
  });
}
