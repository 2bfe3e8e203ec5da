export { ServerScreen as default } from '#/shell/signIn/serverScreen';
