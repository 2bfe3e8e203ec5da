import { Appearance } from 'react-native';

/** Gives the system's own parts (alerts, pickers, the keyboard) the light or dark look that the app has. */
export function setSystemLook(look: 'light' | 'dark' | 'system'): void {
  Appearance.setColorScheme(look === 'system' ? 'unspecified' : look);
}
