export { ApiTokensScreen as default } from '#/account/apiTokensScreen';
