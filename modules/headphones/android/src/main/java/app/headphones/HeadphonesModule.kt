package app.headphones

import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.media.AudioManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * Android tells a player that the loudspeaker is about to take over, and leaves it to that to stop. Likewise when the
 * screen goes off over a small window.
 */
class HeadphonesModule : Module() {
  private val receiver = object : BroadcastReceiver() {
    override fun onReceive(context: Context, intent: Intent) =
      sendEvent(if (intent.action == Intent.ACTION_SCREEN_OFF) "onScreenOff" else "onLost")
  }

  /** Where the receiver is registered. */
  private var context: Context? = null

  /** How many of the events have listeners. */
  private var observedEvents = 0

  override fun definition() = ModuleDefinition {
    Name("Headphones")

    Events("onLost", "onScreenOff")

    OnStartObserving {
      if (observedEvents++ == 0) startListening()
    }

    OnStopObserving {
      if (--observedEvents == 0) stopListening()
    }

    OnDestroy { stopListening() }
  }

  private fun startListening() {
    val signs = IntentFilter(AudioManager.ACTION_AUDIO_BECOMING_NOISY)
    signs.addAction(Intent.ACTION_SCREEN_OFF)
    context = appContext.reactContext?.applicationContext?.also { it.registerReceiver(receiver, signs) }
  }

  private fun stopListening() {
    context?.unregisterReceiver(receiver)
    context = null
  }
}
