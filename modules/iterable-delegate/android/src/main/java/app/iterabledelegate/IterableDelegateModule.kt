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

    OnStartObserving { observedModule = this@IterableDelegateModule }

    OnStopObserving { observedModule = null }

    OnDestroy { observedModule = null }
  }

  companion object {
    /** The module instance, or null while JavaScript doesn't listen to its event. */
    @Volatile
    private var observedModule: IterableDelegateModule? = null

    /**
     * Sends a push of the CRM to JavaScript if the app is in the foreground, because the app then shows the
     * notification itself. Returns false for all other pushes.
     */
    fun handleInForeground(message: RemoteMessage): Boolean {
      val module = observedModule ?: return false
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
