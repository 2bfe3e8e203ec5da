export { KnowledgeBioScreen as default } from '#/knowledge/knowledgeBioScreen';
