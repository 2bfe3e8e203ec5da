import type { SectionProps } from '../section';

export function ActivitySection(_props: SectionProps) {
  return null;
}
