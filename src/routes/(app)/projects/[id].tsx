export { ProjectRoute as default } from '#/work/routes';
