export { HomeScreen as default } from '#/conversations/home/homeScreen';
