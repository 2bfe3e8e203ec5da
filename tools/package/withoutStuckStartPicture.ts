import { type ConfigPlugin, withMainActivity } from 'expo/config-plugins';
import { rewrite } from './rewrite';

const START = '  override fun onCreate(';

const LEAVE = `  override fun onStop() {
    super.onStop()
    // On Android 12 and 13 the library has just let go of the start picture: nobody would take it away any more.
    if (Build.VERSION.SDK_INT in 31..33) splashScreen.setOnExitAnimationListener { it.remove() }
  }

${START}`;

/**
 * Whoever leaves the app while it starts doesn't find the start picture over it for good. `expo-splash-screen` 58.0.3
 * sees to that itself.
 */
const withoutStuckStartPicture: ConfigPlugin = (config) =>
  withMainActivity(config, (native) => rewrite(native, [[START, LEAVE]]));

export default withoutStuckStartPicture;
