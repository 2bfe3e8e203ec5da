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
import kotlin.math.roundToInt
import kotlin.math.sqrt

/** The system ends an app that draws a picture of 100 megabytes, and each dot takes four bytes. */
private const val MOST_DOTS = 16_000_000.0

/** Draws the pages of PDF files with what the phone has for it. */
class PdfPagesModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("PdfPages")

    // Pages take a while to draw, and the modules' common queue has other work to do.
    val background = appContext.backgroundCoroutineScope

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
        sheetFor(page, width).also {
          // A PDF has no paper of its own.
          it.eraseColor(Color.WHITE)
          page.render(it, null, null, PdfRenderer.Page.RENDER_MODE_FOR_DISPLAY)
        }
      }
    }
    // Under its name only once it is whole.
    val part = File(pdf.parentFile, "${picture.name}.part")
    val whole = part.outputStream().use { bitmap.compress(Bitmap.CompressFormat.JPEG, 90, it) }
    bitmap.recycle()
    if (!whole || !part.renameTo(picture)) throw IOException("The picture of the page can't be kept.")
    return picture
  }

  /** As wide as asked for, unless the page is a very long one. */
  private fun sheetFor(page: PdfRenderer.Page, width: Int): Bitmap {
    val scale = minOf(width.toDouble() / page.width, sqrt(MOST_DOTS / page.width / page.height))
    val dots = { length: Int -> maxOf(1, (length * scale).roundToInt()) }
    return Bitmap.createBitmap(dots(page.width), dots(page.height), Bitmap.Config.ARGB_8888)
  }
}
