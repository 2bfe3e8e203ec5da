export { InviteScreen as default } from '#/account/inviteScreen';
