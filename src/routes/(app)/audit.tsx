export { AuditScreen as default } from '#/account/auditScreen';
