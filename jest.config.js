const preset = require('jest-expo/android/jest-preset');

module.exports = {
  ...preset,
  resolver: 'react-native-worklets/jest/resolver.js',
  // The package names its untranslated modules first, which the tests can't load.
  moduleNameMapper: {
    ...preset.moduleNameMapper,
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
  },
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/server/**/*.test.ts'],
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('react-native', 'marked|react-native'),
  ),
};
