package app.wickloft.webframe

import android.webkit.WebResourceRequest
import android.webkit.WebResourceResponse
import android.webkit.WebView
import com.reactnativecommunity.webview.RNCWebViewClient
import java.io.ByteArrayInputStream

/**
 * Keeps a page where it was opened. The library asks the script, but loads the address when no answer comes within a
 * moment, and a page can see to that; forms that are sent aren't asked about at all. So a page could take data along.
 */
internal class StayingClient : RNCWebViewClient() {
  /** What the page's addresses begin with; absent for one that was given as text. Requests read it on other threads. */
  @Volatile private var folder: String? = null

  /** Takes in the address that the page is loaded from. */
  fun begin(address: String?) {
    folder = address?.let { it.substring(0, it.lastIndexOf('/') + 1) }
  }

  /** The script decides by the same rule, for apps' pages in `isAppPage`. */
  private fun isInside(address: String): Boolean {
    val folder = folder ?: return address == "about:blank" || address.startsWith("data:")
    return folder.contains("/app-view/") && address.startsWith(folder)
  }

  /** The script is asked in any case: it tells the person. */
  override fun shouldOverrideUrlLoading(view: WebView, request: WebResourceRequest): Boolean =
    super.shouldOverrideUrlLoading(view, request) || !isInside(request.url.toString())

  override fun shouldInterceptRequest(view: WebView, request: WebResourceRequest): WebResourceResponse? {
    if (!request.isForMainFrame || isInside(request.url.toString())) return super.shouldInterceptRequest(view, request)
    val nothing = ByteArrayInputStream(ByteArray(0))
    return WebResourceResponse("text/html", "utf-8", 403, "Forbidden", emptyMap(), nothing)
  }
}
