import type { ExpoConfig } from 'expo/config';

/** What the build fixes. Keys and ids come from the builder's environment; without them their service stays off. */
const variant = process.env.WICKLOFT_VARIANT ?? 'development';
const production = variant === 'production';

const config: ExpoConfig = {
  name: production ? 'Wickloft' : 'Wickloft Dev',
  slug: 'wickloft',
  scheme: 'wickloft',
  version: '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  platforms: ['android', 'web'],
  android: {
    package: production ? 'app.wickloft.android' : 'app.wickloft.android.dev',
    versionCode: 1,
  },
  web: { bundler: 'metro', output: 'single' },
  plugins: [['expo-router', { root: './src/routes' }]],
  experiments: { reactCompiler: true },
  extra: {
    variant,
    projectId: process.env.WICKLOFT_PUSH_PROJECT,
    crashKey: process.env.WICKLOFT_CRASH_KEY,
  },
};

export default config;
