import ExpoNotifications
import IterableSDK
import UserNotifications

/// Handles the CRM's notifications, and passes all others to the delegate of expo-notifications: iOS only allows one
/// delegate.
final class PushDelegate: NSObject, UNUserNotificationCenterDelegate {
  static let shared = PushDelegate()

  /// Set while JavaScript listens to the event.
  var onForegroundMessage: (([String: Any]) -> Void)?
  var onBackgroundMessage: (([String: Any]) -> Void)?

  private let expoDelegate = NotificationCenterManager.shared

  func userNotificationCenter(
    _ center: UNUserNotificationCenter,
    willPresent notification: UNNotification,
    withCompletionHandler completionHandler: @escaping (UNNotificationPresentationOptions) -> Void
  ) {
    let content = notification.request.content
    let isPush = notification.request.trigger is UNPushNotificationTrigger
    guard isPush, content.userInfo["itbl"] != nil, let onForegroundMessage else {
      expoDelegate.userNotificationCenter(center, willPresent: notification, withCompletionHandler: completionHandler)
      return
    }
    // JavaScript shows this notification. It expects the link in `uri`, as on Android.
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
    expoDelegate.userNotificationCenter(center, didReceive: response, withCompletionHandler: completionHandler)
  }

  func userNotificationCenter(_ center: UNUserNotificationCenter, openSettingsFor notification: UNNotification?) {
    expoDelegate.userNotificationCenter(center, openSettingsFor: notification)
  }
}
