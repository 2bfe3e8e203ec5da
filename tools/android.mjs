import { existsSync, readdirSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { root, run, Stop, step, tool } from './steps.mjs';

const quietly = { quiet: true, env: { CI: '1', EXPO_OFFLINE: '1' } };
const out = join(root, 'dist', 'android');

await step("Building the phone's bundle", async () => {
  rmSync(out, { recursive: true, force: true });
  await tool('expo', ['export', '--platform', 'android', '--output-dir', 'dist/android'], quietly);
  const bundles = join(out, '_expo', 'static', 'js', 'android');
  if (!existsSync(bundles) || !readdirSync(bundles).some((name) => name.endsWith('.hbc'))) {
    throw new Stop("the bundle wasn't compiled for the phone's engine.");
  }
});

const project = join(root, 'android');
const own = join(root, 'dist', 'ownAndroid');
// Whoever makes packages here gets their own project back: what is packed and sent over the air goes by it. If one is
// aside already, a check was cut off, and what stands in its place was made by that.
if (existsSync(project) && !existsSync(own)) renameSync(project, own);
process.on('exit', () => {
  rmSync(project, { recursive: true, force: true });
  if (existsSync(own)) renameSync(own, project);
});

await step('Generating the native project', () =>
  tool('expo', ['prebuild', '--platform', 'android', '--no-install', '--clean'], {
    quiet: true,
    env: { ...quietly.env, WICKLOFT_VARIANT: 'production', WICKLOFT_BUILD: '3' },
  }),
);

const PERMISSIONS = [
  'CAMERA',
  'INTERNET',
  'POST_NOTIFICATIONS',
  'RECORD_AUDIO',
  'REQUEST_INSTALL_PACKAGES',
  'VIBRATE',
];
const PICTURES = [
  'drawable-xxhdpi/notification_icon.png',
  'drawable-xxhdpi/splashscreen_logo.png',
  'mipmap-anydpi-v26/ic_launcher.xml',
  'mipmap-xxhdpi/ic_launcher_foreground.webp',
  'mipmap-xxhdpi/ic_launcher_monochrome.webp',
];

/** The app's own, which the build finds by itself, and one that comes with Expo unasked. */
const MODULES = [
  'app.wickloft.appicon.AppIconModule',
  'app.wickloft.headphones.HeadphonesModule',
  'app.wickloft.largepictures.LargePicturesModule',
  'app.wickloft.pdfpages.PdfPagesModule',
  'app.wickloft.pickedfiles.PickedFilesModule',
  'expo.modules.keepawake.KeepAwakeModule',
];

/** What the launcher can show of a manifest, as the name of each with whether it is turned on. */
function launcherEntries(manifest) {
  const activities = manifest.matchAll(/<(activity|activity-alias) android:name="(.+?)"(.*?)<\/\1>/gs);
  return Array.from(activities)
    .filter(([, , , rest]) => rest.includes('android.intent.category.LAUNCHER'))
    .map(([, , name, rest]) => `${name} ${!rest.includes('android:enabled="false"')}`);
}

/** The settings that a package gets, asked for as Gradle does: later, and in an environment that may be another. */
async function packedSettings() {
  const script = join(root, 'node_modules', 'expo-constants', 'scripts', 'getAppConfig.js');
  await run('node', [script, project, out], {
    quiet: true,
    env: { NODE_ENV: 'production', WICKLOFT_VARIANT: 'development', WICKLOFT_BUILD: '4' },
  });
  return JSON.parse(readFileSync(join(out, 'app.config'), 'utf8'));
}

// An app without these still builds and starts: a permission is then refused, a channel rings like any other.
await step('Checking the native project', async () => {
  const main = join(project, 'app', 'src', 'main');
  const manifest = readFileSync(join(main, 'AndroidManifest.xml'), 'utf8');
  const gradle = readFileSync(join(project, 'app', 'build.gradle'), 'utf8');
  const texts = readFileSync(join(main, 'res', 'values', 'strings.xml'), 'utf8');
  const start = readFileSync(join(main, 'java', 'app', 'wickloft', 'android', 'MainApplication.kt'), 'utf8');
  const packed = await packedSettings();
  const channels = readFileSync(join(root, 'src', 'shell', 'push', 'notifications.ts'), 'utf8');
  const sounds = Array.from(channels.matchAll(/sound: '(.+?)'/g), ([, name]) => `raw/${name}`);
  const linked = await tool('expo-modules-autolinking', ['resolve', '-p', 'android', '--json'], quietly);
  const libraries = await tool(
    'expo-modules-autolinking',
    ['react-native-config', '--platform', 'android', '--json'],
    quietly,
  );
  const icons = JSON.parse(readFileSync(join(root, 'modules', 'app-icon', 'icons.json'), 'utf8'));
  const entries = icons.map((icon, index) => `app.wickloft.icon.${icon} ${index === 0}`);
  const missing = [
    ...PERMISSIONS.filter(
      (name) => !manifest.includes(`<uses-permission android:name="android.permission.${name}"/>`),
    ),
    ...[...sounds, ...PICTURES].filter((name) => !existsSync(join(main, 'res', name))),
    ...MODULES.filter((name) => !linked.includes(`"${name}"`)),
    ...(manifest.includes('android:usesCleartextTraffic="false"') ? [] : ['the refusal of plain http']),
    // Everybody knows the password of the template's key.
    ...(/buildTypes \{.*?\n {8}release \{.*?signingConfig signingConfigs\.release\n/s.test(gradle)
      ? []
      : ["the team's own key for a release"]),
    // A production package would else be a development one: without push, updates and crash reports, and open to http.
    ...(packed.extra.variant === 'production' && packed.android.versionCode === 3
      ? []
      : ['the settings that it was made with']),
    // Older native code would take scripts that it can't run.
    ...(texts.includes('>file:fingerprint<') ? [] : ['a runtime version of its own']),
    ...(manifest.includes('android:name="io.sentry.anr.enable" android:value="false"') &&
    start.includes('setDefaultUncaughtExceptionHandler(onCrash)')
      ? []
      : ['the refusal of reports past the filters']),
    // The library's own would let an app's page listen in.
    ...(linked.includes('"web-frame"') && libraries.includes('ClosedWebViewPackage')
      ? []
      : ['the web view without a microphone']),
    // With none the app can't be opened, and with two it stands there twice.
    ...(launcherEntries(manifest).join() === entries.join() ? [] : ['one launcher entry for each icon']),
  ];
  if (sounds.length === 0) missing.push('any sound of a notification channel');
  if (missing.length > 0) throw new Stop(`the native project lacks ${missing.join(', ')}.`);
});
