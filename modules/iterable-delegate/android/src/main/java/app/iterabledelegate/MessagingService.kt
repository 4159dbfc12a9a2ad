package app.iterabledelegate

import com.google.firebase.messaging.RemoteMessage
import com.iterable.iterableapi.IterableFirebaseMessagingService
import expo.modules.notifications.service.ExpoFirebaseMessagingService

/**
 * Receives all pushes, because Android delivers each to only one service, and passes it on to the CRM's SDK or to
 * Expo.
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
