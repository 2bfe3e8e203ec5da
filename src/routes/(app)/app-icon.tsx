export { AppIconScreen as default } from '#/account/appIconScreen';
