/**
 * What makes a package other than the next, as far as newer scripts are concerned: its native code and settings.
 * Neither its number nor how the project is worked on.
 */
module.exports = {
  sourceSkips: ['ExpoConfigVersions', 'PackageJsonScriptsAll', 'GitIgnore'],
  // Gradle itself changes these while it builds: scripts that are made elsewhere would never fit the package.
  ignorePaths: ['**/.kotlin/**/*', '**/masked-view/android/src/main/AndroidManifest.xml'],
};
