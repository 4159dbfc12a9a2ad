import ExpoNotifications
import IterableSDK
import UserNotifications

/// iOS knows one delegate: this one takes what is the CRM's, and Expo's gets the rest.
final class PushDelegate: NSObject, UNUserNotificationCenterDelegate {
  static let shared = PushDelegate()

  /// Set while the app listens.
  var onForegroundMessage: (([String: Any]) -> Void)?
  var onBackgroundMessage: (([String: Any]) -> Void)?

  private let next = NotificationCenterManager.shared

  func userNotificationCenter(
    _ center: UNUserNotificationCenter,
    willPresent notification: UNNotification,
    withCompletionHandler completionHandler: @escaping (UNNotificationPresentationOptions) -> Void
  ) {
    let content = notification.request.content
    let isPush = notification.request.trigger is UNPushNotificationTrigger
    guard isPush, content.userInfo["itbl"] != nil, let onForegroundMessage else {
      next.userNotificationCenter(center, willPresent: notification, withCompletionHandler: completionHandler)
      return
    }
    // The app posts it again, as on Android, and finds the link in the same place.
    var data = content.userInfo.reduce(into: [String: Any]()) { data, entry in
      if let key = entry.key as? String, key != "aps" { data[key] = entry.value }
    }
    data["uri"] = data["uri"] ?? data["url"]
    onForegroundMessage(["title": content.title, "body": content.body, "data": data])
    completionHandler([])
  }

  func userNotificationCenter(
    _ center: UNUserNotificationCenter,
    didReceive response: UNNotificationResponse,
    withCompletionHandler completionHandler: @escaping () -> Void
  ) {
    let request = response.notification.request
    if request.trigger is UNPushNotificationTrigger, request.content.userInfo["itbl"] != nil {
      IterableAppIntegration.userNotificationCenter(center, didReceive: response, withCompletionHandler: nil)
    }
    next.userNotificationCenter(center, didReceive: response, withCompletionHandler: completionHandler)
  }

  func userNotificationCenter(_ center: UNUserNotificationCenter, openSettingsFor notification: UNNotification?) {
    next.userNotificationCenter(center, openSettingsFor: notification)
  }
}
