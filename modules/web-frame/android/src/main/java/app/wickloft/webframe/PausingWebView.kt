package app.wickloft.webframe

import androidx.webkit.WebViewCompat
import androidx.webkit.WebViewFeature
import com.facebook.react.uimanager.ThemedReactContext
import com.reactnativecommunity.webview.RNCWebView

/** Plays only while it is in front. The library's own plays on under the next screen, and after the app is left. */
internal class PausingWebView(context: ThemedReactContext) : RNCWebView(context) {
  private var destroyed = false

  /** Comes when the app is left, and also when the view leaves its window, as it does under another screen. */
  override fun onWindowVisibilityChanged(visibility: Int) {
    super.onWindowVisibilityChanged(visibility)
    if (destroyed) return
    val inFront = visibility == VISIBLE
    if (inFront) onResume() else onPause()
    // A paused page's films stop, but what is only heard goes on.
    if (WebViewFeature.isFeatureSupported(WebViewFeature.MUTE_AUDIO)) WebViewCompat.setAudioMuted(this, !inFront)
  }

  /** A view can leave its window after its end, while its screen still slides away. */
  override fun destroy() {
    destroyed = true
    super.destroy()
  }
}
