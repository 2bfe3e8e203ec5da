export { PersonScreen as default } from '#/account/personScreen';
