import { type ConfigPlugin, withAppBuildGradle } from 'expo/config-plugins';
import { rewrite } from './rewrite';

/** Asked of the environment while the package is built, so that no file has the passwords. */
const KEY = `
// Whoever has the key can make updates that phones take in place of ours, so a release needs the team's own.
def releaseKey = [
    'WICKLOFT_KEY_FILE', 'WICKLOFT_KEY_FILE_PASSWORD', 'WICKLOFT_KEY_ALIAS', 'WICKLOFT_KEY_PASSWORD'
].collectEntries { [it, System.getenv(it)] }
def missingForRelease = releaseKey.findAll { !it.value }.keySet()

gradle.taskGraph.whenReady { graph ->
    if (missingForRelease && graph.hasTask("\${project.path}:preReleaseBuild".toString())) {
        throw new GradleException("A release is signed with the team's own key. Set \${missingForRelease.join(', ')}.")
    }
}

android {`;

const SIGNING = `signingConfigs {
        release {
            if (!missingForRelease) {
                storeFile new File(projectRoot).toPath().resolve(releaseKey.WICKLOFT_KEY_FILE).toFile()
                storePassword releaseKey.WICKLOFT_KEY_FILE_PASSWORD
                keyAlias releaseKey.WICKLOFT_KEY_ALIAS
                keyPassword releaseKey.WICKLOFT_KEY_PASSWORD
            }
        }`;

/** Signs a release with the team's own key. The template takes one whose password everybody knows. */
const withReleaseKey: ConfigPlugin = (config) =>
  withAppBuildGradle(config, (native) =>
    rewrite(native, [
      [/\nandroid \{/, KEY],
      [/signingConfigs \{/, SIGNING],
      [/(?<=buildTypes \{.*?\n {8}release \{.*?signingConfig signingConfigs\.)debug/s, 'release'],
    ]),
  );

export default withReleaseKey;
