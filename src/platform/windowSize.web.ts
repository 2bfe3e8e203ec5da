import { useWindowDimensions } from 'react-native';

/** On a laptop the app stands in a column that is narrower than the window. */
export function useWindowSize() {
  const { width, height } = useWindowDimensions();
  return { width: Math.min(width, document.body.clientWidth), height, fontScale: 1 };
}
