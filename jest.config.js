const preset = require('jest-expo/android/jest-preset');

module.exports = {
  ...preset,
  resolver: 'react-native-worklets/jest/resolver.js',
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/server/**/*.test.ts'],
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('react-native', 'marked|react-native'),
  ),
};
