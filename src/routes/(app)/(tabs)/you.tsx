export { YouScreen as default } from '#/account/youScreen';
