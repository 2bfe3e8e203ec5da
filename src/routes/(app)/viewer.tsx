export { ViewerRoute as default } from '#/files/viewerRoute';
