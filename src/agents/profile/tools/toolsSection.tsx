import type { SectionProps } from '../section';

export function ToolsSection(_props: SectionProps) {
  return null;
}
