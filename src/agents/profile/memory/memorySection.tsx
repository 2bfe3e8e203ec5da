import type { SectionProps } from '../section';

export function MemorySection(_props: SectionProps) {
  return null;
}
