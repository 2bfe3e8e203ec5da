export { ComputersScreen as default } from '#/integrations/computersScreen';
