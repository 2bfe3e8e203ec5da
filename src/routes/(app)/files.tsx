export { FilesScreen as default } from '#/files/filesScreen';
