export { AuthLayout as default } from '#/shell/signIn/authLayout';
