export { TaskRoute as default } from '#/work/routes';
