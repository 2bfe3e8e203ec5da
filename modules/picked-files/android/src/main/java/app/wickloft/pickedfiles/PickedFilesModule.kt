package app.wickloft.pickedfiles

import android.graphics.Bitmap
import android.graphics.BitmapFactory
import android.media.ExifInterface
import android.net.Uri
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File
import java.io.FileNotFoundException
import java.io.IOException

/** All that a photo may tell of where it was taken. */
private val PLACE = listOf(
  ExifInterface.TAG_GPS_ALTITUDE,
  ExifInterface.TAG_GPS_ALTITUDE_REF,
  ExifInterface.TAG_GPS_AREA_INFORMATION,
  ExifInterface.TAG_GPS_DATESTAMP,
  ExifInterface.TAG_GPS_DEST_BEARING,
  ExifInterface.TAG_GPS_DEST_BEARING_REF,
  ExifInterface.TAG_GPS_DEST_DISTANCE,
  ExifInterface.TAG_GPS_DEST_DISTANCE_REF,
  ExifInterface.TAG_GPS_DEST_LATITUDE,
  ExifInterface.TAG_GPS_DEST_LATITUDE_REF,
  ExifInterface.TAG_GPS_DEST_LONGITUDE,
  ExifInterface.TAG_GPS_DEST_LONGITUDE_REF,
  ExifInterface.TAG_GPS_DIFFERENTIAL,
  ExifInterface.TAG_GPS_DOP,
  ExifInterface.TAG_GPS_IMG_DIRECTION,
  ExifInterface.TAG_GPS_IMG_DIRECTION_REF,
  ExifInterface.TAG_GPS_LATITUDE,
  ExifInterface.TAG_GPS_LATITUDE_REF,
  ExifInterface.TAG_GPS_LONGITUDE,
  ExifInterface.TAG_GPS_LONGITUDE_REF,
  ExifInterface.TAG_GPS_MAP_DATUM,
  ExifInterface.TAG_GPS_MEASURE_MODE,
  ExifInterface.TAG_GPS_PROCESSING_METHOD,
  ExifInterface.TAG_GPS_SATELLITES,
  ExifInterface.TAG_GPS_SPEED,
  ExifInterface.TAG_GPS_SPEED_REF,
  ExifInterface.TAG_GPS_STATUS,
  ExifInterface.TAG_GPS_TIMESTAMP,
  ExifInterface.TAG_GPS_TRACK,
  ExifInterface.TAG_GPS_TRACK_REF,
  ExifInterface.TAG_GPS_VERSION_ID,
)

/** Makes files that other apps hand over fit to be sent. */
class PickedFilesModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("PickedFiles")

    // A film takes a while, and a file that another app keeps on a server has to come from there first.
    AsyncFunction("copy") { uri: String ->
      Uri.fromFile(copyOf(Uri.parse(uri))).toString()
    }.runOnQueue(appContext.backgroundCoroutineScope)

    AsyncFunction("forgetPlace") { uri: String ->
      forgetPlace(File(requireNotNull(Uri.parse(uri).path)))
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

  /** Changes a copy, which replaces the photo only once it is whole: Android may fail halfway. */
  private fun forgetPlace(photo: File) {
    val changed = File("${photo.path}.part")
    val whole = try {
      photo.copyTo(changed, overwrite = true)
      val fields = ExifInterface(changed.path)
      PLACE.forEach { fields.setAttribute(it, null) }
      fields.saveAttributes()
      true
    } catch (_: Exception) {
      // Then the picture alone: better no date and no camera's name than the place.
      val picture = BitmapFactory.decodeFile(photo.path)
      changed.outputStream().use { picture.compress(Bitmap.CompressFormat.JPEG, 90, it) }
    }
    if (!whole || !changed.renameTo(photo)) throw IOException("The photo can't be written without where it was taken.")
  }
}
