import { type ConfigPlugin, withAppBuildGradle } from 'expo/config-plugins';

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
  withAppBuildGradle(config, (native) => {
    // A project that is there already is made over.
    if (native.modResults.contents.includes(KEY)) return native;
    const changes: [RegExp, string][] = [
      [/\nandroid \{/, KEY],
      [/signingConfigs \{/, SIGNING],
      [/(?<=buildTypes \{.*?\n {8}release \{.*?signingConfig signingConfigs\.)debug/s, 'release'],
    ];
    native.modResults.contents = changes.reduce((text, [place, change]) => {
      if (!place.test(text))
        throw new Error(`There is no place for the release's key in build.gradle: ${place}`);
      return text.replace(place, () => change);
    }, native.modResults.contents);
    return native;
  });

export default withReleaseKey;
