export { AgentProfileScreen as default } from '#/agents/agentProfileScreen';
