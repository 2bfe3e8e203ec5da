export { KnowledgeScreen as default } from '#/knowledge/knowledgeScreen';
