/*
 * Gives the Android main activity an override of onActivityResult, which shows a toast for result
 * code 204 and hands the library a cancelled result instead. Other codes pass through as they
 * came.
 */
import { type ConfigPlugin, withMainActivity } from 'expo/config-plugins';
import { rewrite } from './rewrite';

/**
 * ANSWER begins with this same text, so the class line is kept.
 */
const START = 'class MainActivity : ReactActivity() {\n';

const ANSWER = `${START}  // The cropper's answer for a picture that it can't read. The library would look for the picture, and end the app.
  override fun onActivityResult(requestCode: Int, resultCode: Int, data: android.content.Intent?) {
    val unreadable = resultCode == 204
    if (unreadable) {
      android.widget.Toast.makeText(this, "Couldn't read that picture.", android.widget.Toast.LENGTH_LONG).show()
    }
    super.onActivityResult(requestCode, if (unreadable) RESULT_CANCELED else resultCode, data)
  }

`;

/** Whoever picks a damaged photo, or a drawing, for their profile is told so. */
const withUnreadablePictures: ConfigPlugin = (config) =>
  withMainActivity(config, (native) => rewrite(native, [[START, ANSWER]]));

export default withUnreadablePictures;
