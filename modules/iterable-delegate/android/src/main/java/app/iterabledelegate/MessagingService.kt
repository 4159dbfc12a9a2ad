package app.iterabledelegate

import com.google.firebase.messaging.RemoteMessage
import com.iterable.iterableapi.IterableFirebaseMessagingService
import expo.modules.notifications.service.ExpoFirebaseMessagingService

/**
 * Receives all pushes and passes each on to the SDK of the CRM (Iterable) or to Expo. They can't receive pushes
 * themselves, because Android delivers each push to only one service.
 */
class MessagingService : ExpoFirebaseMessagingService() {
  override fun onMessageReceived(remoteMessage: RemoteMessage) {
    val isHandled = IterableDelegateModule.handleInForeground(remoteMessage) ||
      IterableFirebaseMessagingService.handleMessageReceived(this, remoteMessage)
    if (!isHandled) super.onMessageReceived(remoteMessage)
  }

  override fun onNewToken(token: String) {
    super.onNewToken(token)
    IterableFirebaseMessagingService.handleTokenRefresh()
  }
}
