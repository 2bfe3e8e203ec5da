import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

/** On newer phones the system's side reports a frozen app by itself, past the filters of crash reports. */
const withoutFreezeReports: ConfigPlugin = (config) =>
  withAndroidManifest(config, (native) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(native.modResults);
    AndroidConfig.Manifest.addMetaDataItemToMainApplication(application, 'io.sentry.anr.enable', 'false');
    return native;
  });

export default withoutFreezeReports;
