import type { SectionProps } from '../section';

export function AbilitiesSection(_props: SectionProps) {
  return null;
}
