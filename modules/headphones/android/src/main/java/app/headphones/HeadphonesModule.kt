package app.headphones

import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.media.AudioManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Android tells a player that the loudspeaker is about to take over, and leaves it to that to stop. */
class HeadphonesModule : Module() {
  private val receiver = object : BroadcastReceiver() {
    override fun onReceive(context: Context, intent: Intent) = sendEvent("onLost")
  }

  /** Where the receiver is registered. */
  private var context: Context? = null

  override fun definition() = ModuleDefinition {
    Name("Headphones")

    Events("onLost")

    OnStartObserving {
      context = appContext.reactContext?.applicationContext?.also {
        it.registerReceiver(receiver, IntentFilter(AudioManager.ACTION_AUDIO_BECOMING_NOISY))
      }
    }

    OnStopObserving { stopListening() }

    OnDestroy { stopListening() }
  }

  private fun stopListening() {
    context?.unregisterReceiver(receiver)
    context = null
  }
}
