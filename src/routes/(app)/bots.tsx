export { BotsScreen as default } from '#/integrations/botsScreen';
