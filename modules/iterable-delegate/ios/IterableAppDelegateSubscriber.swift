import ExpoModulesCore
import ExpoNotifications
import IterableSDK
import UIKit
import UserNotifications

public final class IterableAppDelegateSubscriber: ExpoAppDelegateSubscriber {
  public func application(
    _ application: UIApplication,
    didFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]? = nil
  ) -> Bool {
    UNUserNotificationCenter.current().delegate = PushDelegate.shared
    return true
  }

  public func application(
    _ application: UIApplication,
    didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data
  ) {
    IterableAPI.register(token: deviceToken)
  }

  /// Expo's own task would do the same, but a closed app gets pushes without its script, and iOS would wait for the task.
  public func application(
    _ application: UIApplication,
    didReceiveRemoteNotification userInfo: [AnyHashable: Any],
    fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void
  ) {
    PushDelegate.shared.onBackgroundMessage?(BackgroundEventTransformer.transform(userInfo))
    completionHandler(.noData)
  }
}
