export { ProjectsRoute as default } from '#/work/routes';
