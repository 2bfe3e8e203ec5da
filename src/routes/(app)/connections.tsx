export { ConnectionsScreen as default } from '#/integrations/connectionsScreen';
