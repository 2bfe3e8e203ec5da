import type { ExpoConfig } from 'expo/config';
import { buildValues, makesProject } from './tools/package/buildValues';

/** Without its value a service stays off. */
const {
  WICKLOFT_VARIANT: variant = 'development',
  WICKLOFT_BUILD: build = '2',
  WICKLOFT_PUSH_PROJECT: projectId,
  WICKLOFT_CRASH_KEY: crashKey,
  WICKLOFT_UPDATE_HOST: updateHost,
  WICKLOFT_SCRIPT_UPDATES: scriptUpdates,
} = buildValues();
const production = variant === 'production';
// Misspelt, it would make a package that lacks half of this and looks right.
if (!production && variant !== 'development') {
  throw new Error(`WICKLOFT_VARIANT is "${variant}", neither "production" nor "development".`);
}

const SIGNAL = '#C6E84B';
const INK = '#1B1A17';

const config: ExpoConfig = {
  name: production ? 'Wickloft' : 'Wickloft Dev',
  slug: 'wickloft',
  scheme: 'wickloft',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'web'],
  icon: './assets/icons/icon.png',
  android: {
    package: production ? 'app.wickloft.android' : 'app.wickloft.android.dev',
    versionCode: Number(build),
    // Its content goes into the native project. The package's settings needn't say where the builder keeps it.
    googleServicesFile: makesProject ? process.env.WICKLOFT_PUSH_SERVICES : undefined,
    // A push token and a cache that came back from a backup would belong to another phone.
    allowBackup: false,
    adaptiveIcon: {
      foregroundImage: './assets/icons/adaptive-foreground.png',
      monochromeImage: './assets/icons/adaptive-monochrome.png',
      backgroundColor: SIGNAL,
    },
    permissions: [
      'android.permission.POST_NOTIFICATIONS',
      'android.permission.VIBRATE',
      'android.permission.CAMERA',
      'android.permission.RECORD_AUDIO',
      'android.permission.MODIFY_AUDIO_SETTINGS',
      'android.permission.REQUEST_INSTALL_PACKAGES',
    ],
    // Only the developer's tools draw over other apps.
    blockedPermissions: production ? ['android.permission.SYSTEM_ALERT_WINDOW'] : [],
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/icons/icon.png' },
  plugins: [
    ['expo-router', { root: './src/routes', sitemap: false }],
    [
      'expo-notifications',
      {
        icon: './assets/icons/notification.png',
        color: INK,
        defaultChannel: 'default',
        sounds: ['message', 'mention', 'agent', 'needs_you', 'error', 'huddle_ring'].map(
          (name) => `./assets/sounds/${name}.wav`,
        ),
      },
    ],
    ['expo-splash-screen', { image: './assets/icons/splash.png', imageWidth: 200, backgroundColor: INK }],
    [
      'expo-build-properties',
      {
        android: {
          // Plain http is for servers on this computer or the local network, which production builds refuse too.
          usesCleartextTraffic: !production,
          // Phones have no others. Emulators do.
          buildArchs: production ? ['armeabi-v7a', 'arm64-v8a'] : undefined,
        },
      },
    ],
    ['expo-audio', { enableBackgroundPlayback: false }],
    ['expo-camera', { barcodeScannerEnabled: false }],
    'expo-secure-store',
    // No screen is made to be mirrored. So far only a fault of React Native keeps that from phones in Arabic.
    ['expo-localization', { supportsRTL: false }],
    './modules/app-icon/withLauncherEntries',
    './tools/package/withBuildMemory',
    './tools/package/withBuildValues',
    './tools/package/withKeptWindow',
    './tools/package/withReleaseKey',
    './tools/package/withUnreadablePictures',
    './tools/package/withWholeTexts',
    './tools/package/withoutFreezeReports',
    './tools/package/withoutServiceReports',
    './tools/package/withoutStuckStartPicture',
  ],
  // The app itself asks for newer scripts, and starts them when the person says so.
  updates: { enabled: Boolean(scriptUpdates), url: scriptUpdates, checkAutomatically: 'ON_ERROR_RECOVERY' },
  // Only packages with the same native code and the same settings take them: these bring settings of their own.
  runtimeVersion: { policy: 'fingerprint' },
  experiments: { reactCompiler: true },
  extra: {
    variant,
    projectId,
    crashKey,
    updateHost,
    // The performance service doesn't start without one, and takes the app with it.
    eas: { projectId: projectId ?? '00000000-0000-0000-0000-000000000000' },
  },
};

export default config;
