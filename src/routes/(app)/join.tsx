export { JoinScreen as default } from '#/account/joinScreen';
