import type { SectionProps } from '../section';

export function OverviewSection(_props: SectionProps) {
  return null;
}
