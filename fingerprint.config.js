/**
 * What makes a package other than the next, as far as newer scripts are concerned: its native code and settings.
 * Neither its number nor how the project is worked on.
 */
module.exports = {
  sourceSkips: ['ExpoConfigVersions', 'PackageJsonScriptsAll', 'GitIgnore'],
  // While Gradle builds, Kotlin keeps files with random names beside the libraries' code.
  ignorePaths: ['**/.kotlin/**/*'],
};
