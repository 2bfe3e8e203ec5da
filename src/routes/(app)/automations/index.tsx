export { AutomationsScreen as default } from '#/integrations/automationsScreen';
