export { TasksRoute as default } from '#/work/routes';
