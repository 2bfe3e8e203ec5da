package app.wickloft.appicon

import android.content.ComponentName
import android.content.Context
import android.content.pm.PackageManager
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Each icon has a launcher entry of its own. The one that is turned on is the one that shows. */
class AppIconModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  override fun definition() = ModuleDefinition {
    Name("AppIcon")

    /** The one that was chosen; null on a phone where nobody has chosen yet. */
    Function("chosen") { icons: List<String> ->
      icons.find {
        context.packageManager.getComponentEnabledSetting(entry(it)) == PackageManager.COMPONENT_ENABLED_STATE_ENABLED
      }
    }

    AsyncFunction("choose") { icon: String, icons: List<String> ->
      // First the new one: without any entry nothing could open the app.
      turn(icon, PackageManager.COMPONENT_ENABLED_STATE_ENABLED)
      (icons - icon).forEach { turn(it, PackageManager.COMPONENT_ENABLED_STATE_DISABLED) }
    }
  }

  private fun turn(icon: String, state: Int) =
    context.packageManager.setComponentEnabledSetting(entry(icon), state, PackageManager.DONT_KILL_APP)

  private fun entry(icon: String) = ComponentName(context, "app.wickloft.icon.$icon")
}
