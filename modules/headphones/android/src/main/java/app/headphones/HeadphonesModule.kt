package app.headphones

import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.media.AudioManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * Reports when headphones are disconnected ("onLost") and when the screen is turned off ("onScreenOff"). In both cases
 * Android expects the player to pause itself. Otherwise the sound would continue on the loudspeaker, and clips in
 * picture-in-picture would keep playing while the screen is off.
 */
class HeadphonesModule : Module() {
  private val receiver = object : BroadcastReceiver() {
    override fun onReceive(context: Context, intent: Intent) =
      sendEvent(if (intent.action == Intent.ACTION_SCREEN_OFF) "onScreenOff" else "onLost")
  }

  /** The context that the receiver is registered with. Null if it isn't registered. */
  private var context: Context? = null

  private var observedEventCount = 0

  override fun definition() = ModuleDefinition {
    Name("Headphones")

    Events("onLost", "onScreenOff")

    OnStartObserving {
      if (observedEventCount++ == 0) startListening()
    }

    OnStopObserving {
      if (--observedEventCount == 0) stopListening()
    }

    OnDestroy { stopListening() }
  }

  private fun startListening() {
    val filter = IntentFilter(AudioManager.ACTION_AUDIO_BECOMING_NOISY)
    filter.addAction(Intent.ACTION_SCREEN_OFF)
    context = appContext.reactContext?.applicationContext?.also { it.registerReceiver(receiver, filter) }
  }

  private fun stopListening() {
    context?.unregisterReceiver(receiver)
    context = null
  }
}
