import { AndroidConfig, type ConfigPlugin, withGradleProperties } from 'expo/config-plugins';

/** With the template's 512 MB for classes, a release may end with "OutOfMemoryError: Metaspace". */
const withBuildMemory: ConfigPlugin = (config) =>
  withGradleProperties(config, (native) => {
    AndroidConfig.BuildProperties.updateAndroidBuildProperty(
      native.modResults,
      'org.gradle.jvmargs',
      '-Xmx4096m -XX:MaxMetaspaceSize=1536m',
    );
    return native;
  });

export default withBuildMemory;
