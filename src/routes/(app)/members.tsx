export { MembersScreen as default } from '#/account/membersScreen';
