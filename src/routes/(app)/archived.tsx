export { ArchivedScreen as default } from '#/account/archivedScreen';
