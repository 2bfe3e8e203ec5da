/** Whether an address belongs to the app that was launched: to the folder of its own page, and no other. */
export function isAppPage(address: string, launched: string): boolean {
  const folder = launched.slice(0, launched.lastIndexOf('/') + 1);
  return folder.includes('/app-view/') && address.startsWith(folder);
}
