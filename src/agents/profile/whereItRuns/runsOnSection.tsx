import type { SectionProps } from '../section';

export function RunsOnSection(_props: SectionProps) {
  return null;
}
