export { WorkRoute as default } from '#/work/routes';
