package app.iterabledelegate

import com.google.firebase.messaging.RemoteMessage
import com.iterable.iterableapi.IterableActivityMonitor
import com.iterable.iterableapi.IterableFirebaseMessagingService
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class IterableDelegateModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("IterableDelegate")

    Events("onForegroundMessage")

    OnStartObserving { listening = this@IterableDelegateModule }

    OnStopObserving { listening = null }

    OnDestroy { listening = null }
  }

  companion object {
    @Volatile
    private var listening: IterableDelegateModule? = null

    /** While the app is in front and listens, it draws the CRM's pushes itself; false for all others. */
    fun take(message: RemoteMessage): Boolean {
      val module = listening ?: return false
      val data = message.data
      val isVisible = data.containsKey("itbl") && !IterableFirebaseMessagingService.isGhostPush(message)
      if (!isVisible || !IterableActivityMonitor.getInstance().isInForeground) return false
      module.sendEvent(
        "onForegroundMessage",
        mapOf("title" to data["title"], "body" to data["body"], "data" to data)
      )
      return true
    }
  }
}
