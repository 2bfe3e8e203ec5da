export { FeedsScreen as default } from '#/integrations/feedsScreen';
