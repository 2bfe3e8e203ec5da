/** The size of what the app is drawn in, followed live. */
export { useWindowDimensions as useWindowSize } from 'react-native';
