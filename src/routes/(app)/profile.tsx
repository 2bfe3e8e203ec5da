export { ProfileScreen as default } from '#/account/profileScreen';
