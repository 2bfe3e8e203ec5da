import type { SectionProps } from '../section';

export function UsageSection(_props: SectionProps) {
  return null;
}
