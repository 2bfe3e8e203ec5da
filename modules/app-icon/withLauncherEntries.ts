/*
 * Rewrites the Android manifest so that the launcher reaches the app through aliases, one for each
 * name in `icons.json`, all leading to the main activity. Only the first alias starts enabled, so
 * a new installation shows a single entry.
 */
import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';
import ICONS from './icons.json';

type IntentFilter = AndroidConfig.Manifest.ManifestIntentFilter;

const LAUNCHER = 'android.intent.category.LAUNCHER';

/** Gives each icon a launcher entry of its own. The activity's entry goes: it would show beside any other. */
const withLauncherEntries: ConfigPlugin = (config) =>
  withAndroidManifest(config, (native) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(native.modResults);
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(native.modResults);
    activity['intent-filter'] = activity['intent-filter']?.filter((filter) => !isLauncher(filter));
    application['activity-alias'] = ICONS.map((icon, index) => ({
      $: {
        'android:name': `app.wickloft.icon.${icon}`,
        'android:targetActivity': '.MainActivity',
        'android:exported': 'true',
        'android:enabled': index === 0 ? 'true' : 'false',
        ...(index > 0 && { 'android:icon': `@mipmap/app_icon_${icon.toLowerCase()}` }),
      },
      'intent-filter': [
        {
          action: [{ $: { 'android:name': 'android.intent.action.MAIN' } }],
          category: [{ $: { 'android:name': LAUNCHER } }],
        },
      ],
    }));
    return native;
  });

/**
 * A filter without categories counts as none of the launcher's and stays.
 */
function isLauncher({ category = [] }: IntentFilter): boolean {
  return category.some(({ $ }) => $['android:name'] === LAUNCHER);
}

export default withLauncherEntries;
