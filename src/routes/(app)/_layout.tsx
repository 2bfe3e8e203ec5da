export { AppLayout as default } from '#/shell/appLayout';

/** The tabs lie under whatever screen an address or a switch of workspaces leads to. */
export const unstable_settings = { initialRouteName: '(tabs)' };
