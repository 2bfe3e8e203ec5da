package com.reactnativecommunity.webview

import androidx.webkit.WebMessageCompat
import androidx.webkit.WebViewCompat
import androidx.webkit.WebViewFeature

/**
 * Hears a page's messages in place of the library, which takes each for a text: a page that sends bytes would end the
 * app. It also hears the frames within a page, though it can't tell those of the same server from the page itself. The
 * library's listener can be replaced from its own package only.
 */
fun hearTexts(web: RNCWebView) {
  if (web.bridgeListener != null || !WebViewFeature.isFeatureSupported(WebViewFeature.WEB_MESSAGE_LISTENER)) return
  val listener = WebViewCompat.WebMessageListener { _, message, origin, isPage, _ ->
    if (isPage && message.type == WebMessageCompat.TYPE_STRING) web.onMessage(message.data, origin.toString())
  }
  WebViewCompat.addWebMessageListener(web, RNCWebView.JAVASCRIPT_INTERFACE, setOf("*"), listener)
  web.bridgeListener = listener
}
