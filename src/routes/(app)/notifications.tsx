export { NotificationsScreen as default } from '#/account/notificationsScreen';
