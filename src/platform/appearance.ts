import { NavigationBar } from 'expo-navigation-bar';
import { Appearance } from 'react-native';

/**
 * Gives the system's own parts (alerts, pickers, the keyboard) the light or dark look that the app has. `dark` tells
 * which of the two that is now.
 */
export function setSystemLook(look: 'light' | 'dark' | 'system', dark: boolean): void {
  Appearance.setColorScheme(look === 'system' ? 'unspecified' : look);
  // The bar with the system's buttons would keep the look that the phone had when the app started.
  NavigationBar.setStyle(dark ? 'light' : 'dark');
}
