export { WorkspaceSettingsScreen as default } from '#/account/workspaceSettingsScreen';
