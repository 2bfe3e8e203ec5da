import type { SectionProps } from '../section';

export function OwnershipSection(_props: SectionProps) {
  return null;
}
