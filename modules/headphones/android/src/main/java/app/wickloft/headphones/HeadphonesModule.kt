package app.wickloft.headphones

import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.media.AudioManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Tells when the headphones come off. The phone's own speaker takes over then, and Expo's players let it. */
class HeadphonesModule : Module() {
  private val comingOff = object : BroadcastReceiver() {
    override fun onReceive(context: Context, intent: Intent) = sendEvent("comeOff")
  }

  override fun definition() = ModuleDefinition {
    Name("Headphones")
    Events("comeOff")

    OnCreate {
      appContext.reactContext?.registerReceiver(comingOff, IntentFilter(AudioManager.ACTION_AUDIO_BECOMING_NOISY))
    }

    OnDestroy {
      appContext.reactContext?.unregisterReceiver(comingOff)
    }
  }
}
