package app.wickloft.pickedfiles

import android.net.Uri
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File
import java.io.FileNotFoundException

/** Copies what the phone's document picker names to where the app can read it at any time. */
class PickedFilesModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("PickedFiles")

    // A film takes a while, and a file that another app keeps on a server has to come from there first.
    AsyncFunction("copy") { uri: String ->
      Uri.fromFile(copyOf(Uri.parse(uri))).toString()
    }.runOnQueue(appContext.backgroundCoroutineScope)
  }

  private fun copyOf(document: Uri): File {
    val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
    val copy = File.createTempFile("picked-", null, context.cacheDir)
    try {
      val source = context.contentResolver.openInputStream(document) ?: throw FileNotFoundException("$document")
      source.use { from -> copy.outputStream().use { to -> from.copyTo(to) } }
    } catch (failure: Throwable) {
      // Half of it would only take up room, which may be what was lacking.
      copy.delete()
      throw failure
    }
    return copy
  }
}
