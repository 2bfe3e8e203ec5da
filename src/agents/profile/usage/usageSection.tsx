/*
 * Shows the usage view for this one agent, picked by its id.
 */
import { UsageView } from '../../usage/usageView';
import type { SectionProps } from '../section';

export function UsageSection({ agent }: SectionProps) {
  return <UsageView scope="agent" agentId={agent.id} />;
}
