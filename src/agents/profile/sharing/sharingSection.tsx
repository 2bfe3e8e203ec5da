import type { SectionProps } from '../section';

export function SharingSection(_props: SectionProps) {
  return null;
}
