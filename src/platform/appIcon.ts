import { requireOptionalNativeModule } from 'expo';
import ICONS from '../../modules/app-icon/icons.json';

interface AppIcons {
  chosen(icons: string[]): string | null;
  choose(icon: string, icons: string[]): Promise<void>;
}

const native = requireOptionalNativeModule<AppIcons>('AppIcon');

export function canChangeIcon(): boolean {
  return native !== null;
}

/** The name of the icon that was chosen; null for the one that the app came with. */
export function currentIcon(): string | null {
  try {
    return native?.chosen(ICONS) ?? null;
  } catch {
    return null;
  }
}

export async function setIcon(name: string): Promise<void> {
  if (!native) throw new Error("This phone can't change app icons.");
  await native.choose(name, ICONS);
}
