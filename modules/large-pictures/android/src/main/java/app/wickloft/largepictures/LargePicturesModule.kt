package app.wickloft.largepictures

import android.graphics.drawable.BitmapDrawable
import com.bumptech.glide.Glide
import com.bumptech.glide.RequestManager
import com.bumptech.glide.load.DataSource
import com.bumptech.glide.load.engine.GlideException
import com.bumptech.glide.request.RequestListener
import com.bumptech.glide.request.target.Target
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * Android ends an app that draws more than 100 MB as one picture. A very long screenshot that fills a frame from side to
 * side takes that much, and would end the app for everybody in its room. Its frame stays empty instead; opened, it shows.
 */
class LargePicturesModule : Module() {
  private var watched: RequestManager? = null

  override fun definition() = ModuleDefinition {
    Name("LargePictures")

    // Each window of the app loads its own pictures.
    OnActivityEntersForeground {
      val pictures = appContext.currentActivity?.let { Glide.with(it) }
      if (pictures !== watched) pictures?.addDefaultRequestListener(LeavesOutTooLarge)
      watched = pictures
    }
  }
}

private const val LARGEST = 100 * 1024 * 1024

private object LeavesOutTooLarge : RequestListener<Any> {
  override fun onLoadFailed(e: GlideException?, model: Any?, target: Target<Any>, isFirstResource: Boolean) = false

  /** Whether nothing else is to be done with it. */
  override fun onResourceReady(
    resource: Any,
    model: Any,
    target: Target<Any>,
    dataSource: DataSource,
    isFirstResource: Boolean,
  ) = resource is BitmapDrawable && resource.bitmap.byteCount > LARGEST
}
