export { AppLayout as default } from '#/shell/appLayout';
