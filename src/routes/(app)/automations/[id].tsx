export { AutomationDetailScreen as default } from '#/integrations/automationDetailScreen';
