package com.reactnativecommunity.webview

import androidx.webkit.WebMessageCompat
import androidx.webkit.WebViewCompat
import androidx.webkit.WebViewFeature

/**
 * Hears a page's messages in place of the library, which takes each for a text: a page that sends bytes would end the
 * app. The library's listener can be replaced from its own package only.
 */
fun hearTexts(web: RNCWebView) {
  if (web.bridgeListener != null || !WebViewFeature.isFeatureSupported(WebViewFeature.WEB_MESSAGE_LISTENER)) return
  val listener = WebViewCompat.WebMessageListener { _, message, origin, _, _ ->
    if (message.type == WebMessageCompat.TYPE_STRING) web.onMessage(message.data, origin.toString())
  }
  WebViewCompat.addWebMessageListener(web, RNCWebView.JAVASCRIPT_INTERFACE, setOf("*"), listener)
  web.bridgeListener = listener
}
