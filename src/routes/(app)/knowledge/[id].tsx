export { KnowledgePageScreen as default } from '#/knowledge/knowledgePageScreen';
