import { requireOptionalNativeModule } from 'expo';

interface AlternateIcons {
  supportsAlternateIcons: boolean;
  getAppIconName(): string | null;
  setAlternateAppIcon(name: string | null): Promise<string | null>;
}

const icons = requireOptionalNativeModule<AlternateIcons>('ExpoAlternateAppIcons');

export function canChangeIcon(): boolean {
  return icons?.supportsAlternateIcons ?? false;
}

/** The name of the icon in use, or null for the app's own. */
export function currentIcon(): string | null {
  return icons?.getAppIconName() ?? null;
}

/** Sets the icon by its name; null brings back the app's own. */
export async function setIcon(name: string | null): Promise<void> {
  if (!icons) throw new Error("This phone can't change app icons.");
  await icons.setAlternateAppIcon(name);
}
