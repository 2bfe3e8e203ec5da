package app.wickloft.pdfpages

import android.graphics.Bitmap
import android.graphics.Color
import android.graphics.pdf.PdfRenderer
import android.net.Uri
import android.os.ParcelFileDescriptor
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File
import java.io.IOException
import kotlinx.coroutines.CoroutineScope
import kotlinx.coroutines.Dispatchers

/** Draws the pages of PDF files with what the phone has for it. */
class PdfPagesModule : Module() {
  /** Pages take a while to draw, and the modules' common queue has other work to do. */
  private val background = CoroutineScope(Dispatchers.IO)

  override fun definition() = ModuleDefinition {
    Name("PdfPages")

    AsyncFunction("pageCount") { uri: String ->
      read(fileAt(uri)) { it.pageCount }
    }.runOnQueue(background)

    AsyncFunction("renderPage") { uri: String, page: Int, width: Int ->
      Uri.fromFile(draw(fileAt(uri), page, width)).toString()
    }.runOnQueue(background)
  }

  private fun fileAt(uri: String) = File(requireNotNull(Uri.parse(uri).path))

  private fun <T> read(pdf: File, work: (PdfRenderer) -> T): T =
    ParcelFileDescriptor.open(pdf, ParcelFileDescriptor.MODE_READ_ONLY).use { PdfRenderer(it).use(work) }

  /** The picture lies beside the PDF and is used again. One at a time: each takes some megabytes while it is drawn. */
  @Synchronized
  private fun draw(pdf: File, index: Int, width: Int): File {
    val picture = File(pdf.parentFile, "page-$index-$width-${pdf.lastModified()}.jpg")
    if (picture.exists()) return picture

    val bitmap = read(pdf) { renderer ->
      renderer.openPage(index).use { page ->
        val height = maxOf(1, width * page.height / page.width)
        Bitmap.createBitmap(width, height, Bitmap.Config.ARGB_8888).also {
          // A PDF has no paper of its own.
          it.eraseColor(Color.WHITE)
          page.render(it, null, null, PdfRenderer.Page.RENDER_MODE_FOR_DISPLAY)
        }
      }
    }
    // Under its name only once it is whole.
    val part = File(pdf.parentFile, "${picture.name}.part")
    part.outputStream().use { bitmap.compress(Bitmap.CompressFormat.JPEG, 90, it) }
    bitmap.recycle()
    if (!part.renameTo(picture)) throw IOException("The picture of the page can't be kept.")
    return picture
  }
}
