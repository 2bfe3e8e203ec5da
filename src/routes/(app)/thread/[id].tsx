export { ThreadScreen as default } from '#/conversations/threadScreen';
