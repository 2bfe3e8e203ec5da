import { Unbuilt } from '#/ui/unbuilt';

export function AuditScreen() {
  return <Unbuilt name="AuditScreen" />;
}
