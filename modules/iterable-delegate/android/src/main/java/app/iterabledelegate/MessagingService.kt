package app.iterabledelegate

import com.google.firebase.messaging.RemoteMessage
import com.iterable.iterableapi.IterableFirebaseMessagingService
import expo.modules.notifications.service.ExpoFirebaseMessagingService

/** Android gives each push to one service alone: this one passes it on to whom it belongs. */
class MessagingService : ExpoFirebaseMessagingService() {
  override fun onMessageReceived(remoteMessage: RemoteMessage) {
    val isTaken = IterableDelegateModule.take(remoteMessage) ||
      IterableFirebaseMessagingService.handleMessageReceived(this, remoteMessage)
    if (!isTaken) super.onMessageReceived(remoteMessage)
  }

  override fun onNewToken(token: String) {
    super.onNewToken(token)
    IterableFirebaseMessagingService.handleTokenRefresh()
  }
}
