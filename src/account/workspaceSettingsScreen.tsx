import { Unbuilt } from '#/ui/unbuilt';

export function WorkspaceSettingsScreen() {
  return <Unbuilt name="WorkspaceSettingsScreen" />;
}
