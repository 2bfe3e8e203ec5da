export { RelayScreen as default } from '#/integrations/relayScreen';
