export { AppViewScreen as default } from '#/integrations/appViewScreen';
