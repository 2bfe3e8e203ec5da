import { AndroidConfig, type ConfigPlugin, withAndroidStyles } from 'expo/config-plugins';

const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;

/**
 * From Android 15 on, lines break by how far the letters' ink reaches, while React Native measures their widths. With
 * some fonts and languages a text then takes a line more than it has room for, and lacks its end. React Native 0.89
 * sees to that itself.
 */
const withWholeTexts: ConfigPlugin = (config) =>
  withAndroidStyles(config, (native) => {
    native.modResults = assignStylesValue(native.modResults, {
      add: true,
      parent: getAppThemeGroup(),
      name: 'android:textViewStyle',
      value: '@style/WholeText',
    });
    native.modResults = assignStylesValue(native.modResults, {
      add: true,
      parent: { name: 'WholeText', parent: '@android:style/Widget.Material.TextView' },
      name: 'android:useBoundsForWidth',
      value: 'false',
      targetApi: '35',
    });
    return native;
  });

export default withWholeTexts;
