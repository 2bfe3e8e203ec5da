import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

const CHANGES = [
  'density',
  'fontScale',
  'fontWeightAdjustment',
  'colorMode',
  'locale',
  'layoutDirection',
  'navigation',
  'touchscreen',
];

/**
 * Keeps the app's window when the phone's settings change. Android makes it anew for every change that isn't named here:
 * the person would be back on Home, and Expo's pickers wouldn't open any more until the app ends. React Native lays out
 * anew by itself.
 */
const withKeptWindow: ConfigPlugin = (config) =>
  withAndroidManifest(config, (native) => {
    const { $: window } = AndroidConfig.Manifest.getMainActivityOrThrow(native.modResults);
    const named = window['android:configChanges']?.split('|') ?? [];
    window['android:configChanges'] = [...new Set([...named, ...CHANGES])].join('|');
    return native;
  });

export default withKeptWindow;
