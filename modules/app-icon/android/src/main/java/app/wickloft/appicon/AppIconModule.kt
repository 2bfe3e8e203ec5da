package app.wickloft.appicon

import android.app.ActivityManager
import android.content.ComponentName
import android.content.Context
import android.content.pm.PackageManager
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Each icon has a launcher entry of its own. The one that is turned on is the one that shows. */
class AppIconModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  private val notes
    get() = context.getSharedPreferences("app-icon", Context.MODE_PRIVATE)

  /**
   * Entries that go once the person leaves the app: Android may close what was opened by one that is turned off. Kept
   * for the next start, since the app may end before.
   */
  private var leaving: Set<String>
    get() = notes.getStringSet("leaving", null).orEmpty()
    set(icons) = notes.edit().putStringSet("leaving", icons).apply()

  override fun definition() = ModuleDefinition {
    Name("AppIcon")

    /** The one that was chosen; null on a phone where nobody has chosen yet. */
    Function("chosen") { icons: List<String> ->
      (icons - leaving).find {
        context.packageManager.getComponentEnabledSetting(entry(it)) == PackageManager.COMPONENT_ENABLED_STATE_ENABLED
      }
    }

    // Where leaving is told too: never both at once, or no entry might be left.
    AsyncFunction("choose") { icon: String, icons: List<String> ->
      turn(icon, PackageManager.COMPONENT_ENABLED_STATE_ENABLED)
      leaving = (icons - icon).toSet()
    }.runOnQueue(Queues.MAIN)

    OnActivityEntersBackground {
      if (leaving.isNotEmpty() && !isCovered()) {
        leaving.forEach { turn(it, PackageManager.COMPONENT_ENABLED_STATE_DISABLED) }
        leaving = emptySet()
      }
    }
  }

  /** The phone's share sheet or a picker stands over the app: it would be closed together with it. */
  private fun isCovered() =
    context.getSystemService(ActivityManager::class.java).appTasks.any { it.taskInfo.numActivities > 1 }

  private fun turn(icon: String, state: Int) =
    context.packageManager.setComponentEnabledSetting(entry(icon), state, PackageManager.DONT_KILL_APP)

  private fun entry(icon: String) = ComponentName(context, "app.wickloft.icon.$icon")
}
