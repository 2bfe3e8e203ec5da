import { BackHandler } from 'react-native';

/**
 * Hears the phone's back action before the router does; `handle` tells whether that was all there is to do.
 * Returns the way to stop listening.
 */
export function onBackAction(handle: () => boolean): () => void {
  const actions = BackHandler.addEventListener('hardwareBackPress', handle);
  return () => actions.remove();
}
