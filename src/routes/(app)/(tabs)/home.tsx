export { HomeScreen as default } from '#/conversations/homeScreen';
