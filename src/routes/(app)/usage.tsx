export { UsageScreen as default } from '#/agents/usageScreen';
