const grouped = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0 });

/** "$12.50", with more places for less than a cent and none from a thousand on. */
export function formatUsd(value: number | null | undefined): string {
  if (value == null) return '—';
  if (value === 0) return '$0.00';
  if (value < 0.001) return '<$0.001';
  if (value < 0.01) return `$${value.toFixed(3)}`;
  return value < 1000 ? `$${value.toFixed(2)}` : `$${grouped.format(value)}`;
}
