const { watchPlugins, ...preset } = require('jest-expo/android/jest-preset');

const phone = {
  ...preset,
  displayName: 'phone',
  setupFiles: [...preset.setupFiles, '<rootDir>/tools/jestPhone.js'],
  resolver: 'react-native-worklets/jest/resolver.js',
  // The package names its untranslated modules first, which the tests can't load.
  moduleNameMapper: {
    ...preset.moduleNameMapper,
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
  },
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/tools/phone/*.test.ts'],
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', '(?!(marked|@legendapp|'),
  ),
};

/** The server meets Node as it is, without what stands in for the phone. */
const server = {
  displayName: 'server',
  testEnvironment: 'node',
  moduleNameMapper: { '^#/(.*)$': '<rootDir>/src/$1' },
  testMatch: ['<rootDir>/server/**/*.test.ts'],
  transformIgnorePatterns: ['/node_modules/(?!marked/)'],
};

// While somebody tests, others build.
const maxWorkers = process.env.CI ? '75%' : 2;

// A busy machine draws a whole screen for the first time in some seconds. What never ends still fails.
const testTimeout = 30_000;

module.exports = { watchPlugins, projects: [phone, server], maxWorkers, testTimeout };
