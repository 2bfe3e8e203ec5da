export { AgentsScreen as default } from '#/agents/agentsScreen';
