export { AppsScreen as default } from '#/integrations/appsScreen';
