package app.wickloft.webframe

import android.graphics.Bitmap
import android.webkit.CookieManager
import android.webkit.GeolocationPermissions
import android.webkit.PermissionRequest
import android.webkit.WebStorage
import com.facebook.react.bridge.ReactApplicationContext
import com.facebook.react.bridge.ReadableMap
import com.facebook.react.uimanager.ThemedReactContext
import com.facebook.react.uimanager.ViewManager
import com.reactnativecommunity.webview.RNCWebChromeClient
import com.reactnativecommunity.webview.RNCWebView
import com.reactnativecommunity.webview.RNCWebViewManager
import com.reactnativecommunity.webview.RNCWebViewManagerImpl
import com.reactnativecommunity.webview.RNCWebViewPackage
import com.reactnativecommunity.webview.RNCWebViewWrapper
import com.reactnativecommunity.webview.hearTexts

/**
 * The library's web view without a camera, a microphone, a place, a memory and a way out. The library lets every page
 * have what the app itself was allowed, unasked: the page of an app that somebody built could listen in.
 */
class ClosedWebViewPackage : RNCWebViewPackage() {
  override fun createViewManagers(reactContext: ReactApplicationContext): List<ViewManager<*, *>> =
    listOf(ClosedWebViewManager())
}

private class ClosedWebViewManager : RNCWebViewManager() {
  override fun createViewInstance(context: ThemedReactContext): RNCWebViewWrapper =
    RNCWebViewManagerImpl(true).createViewInstance(context, PausingWebView(context))

  /** Comes once for each view, before its first properties. */
  override fun addEventEmitters(reactContext: ThemedReactContext, view: RNCWebViewWrapper) {
    view.webView.webViewClient = StayingClient()
  }

  override fun setNewSource(view: RNCWebViewWrapper, value: ReadableMap?) {
    (view.webView.rncWebViewClient as StayingClient).begin(value?.getString("uri"))
    super.setNewSource(view, value)
  }

  override fun setMessagingEnabled(view: RNCWebViewWrapper, value: Boolean) {
    if (value) hearTexts(view.webView)
    super.setMessagingEnabled(view, value)
  }

  /** Comes after each change of properties, some of which bring the library's own back, and before a page loads. */
  override fun onAfterUpdateTransaction(view: RNCWebViewWrapper) {
    val web = view.webView
    if (web.webChromeClient !is ClosedClient) {
      web.webChromeClient = ClosedClient(web)
      // All pages share their cookies with the app's own calls. One could set some that the server refuses those for,
      // or act as the person with one that the server has set.
      CookieManager.getInstance().setAcceptCookie(false)
      // The library's private mode forgets cookies, but not what pages store. The apps of a server share that, so one
      // could read what another has left. Pages without scripts leave nothing.
      if (web.settings.javaScriptEnabled) WebStorage.getInstance().deleteAllData()
    }
    super.onAfterUpdateTransaction(view)
  }
}

private class ClosedClient(web: RNCWebView) : RNCWebChromeClient(web) {
  override fun onPermissionRequest(request: PermissionRequest) = request.deny()

  override fun onGeolocationPermissionsShowPrompt(origin: String, callback: GeolocationPermissions.Callback) =
    callback.invoke(origin, false, false)

  /** As the library does it: some web views fail without one. */
  override fun getDefaultVideoPoster(): Bitmap = Bitmap.createBitmap(1, 1, Bitmap.Config.ARGB_8888)
}
