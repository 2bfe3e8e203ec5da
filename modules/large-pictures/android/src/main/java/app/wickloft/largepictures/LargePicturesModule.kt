package app.wickloft.largepictures

import android.graphics.drawable.BitmapDrawable
import com.bumptech.glide.Glide
import com.bumptech.glide.RequestManager
import com.bumptech.glide.load.DataSource
import com.bumptech.glide.load.Option
import com.bumptech.glide.load.engine.GlideException
import com.bumptech.glide.request.RequestListener
import com.bumptech.glide.request.RequestOptions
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

    // Each window of the app loads its own pictures. Only the main thread gets at those, and while the app starts this
    // comes on another.
    OnActivityEntersForeground {
      appContext.currentActivity?.run { runOnUiThread { if (!isDestroyed) watch(Glide.with(this)) } }
    }
  }

  private fun watch(pictures: RequestManager) {
    if (pictures === watched) return
    pictures.addDefaultRequestListener(LeavesOutTooLarge)
    pictures.applyDefaultRequestOptions(RequestOptions.option(LEAVES_GIFS, true))
    watched = pictures
  }
}

/**
 * Whether the decoder that comes with `expo-image` leaves GIFs to Glide. It writes past its memory for some interlaced
 * ones, and one such GIF would end the app for everybody in its room. `expo-image` 58.0.7 mends that.
 */
private val LEAVES_GIFS = Option.memory(
  "com.github.penfeizhou.animation.glide.AnimationDecoderOption.DISABLE_ANIMATION_GIF_DECODER",
  false,
)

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
