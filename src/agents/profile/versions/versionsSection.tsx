import type { SectionProps } from '../section';

export function VersionsSection(_props: SectionProps) {
  return null;
}
