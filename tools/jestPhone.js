/** What the phone's own side of these libraries gives the tests. */
require('react-native-gesture-handler/jestSetup');

jest.mock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('react-native-webview', () => ({ WebView: require('react-native').View }));
// Loads, and that is all: the tests neither play nor record.
jest.mock('expo-audio', () => ({}));
