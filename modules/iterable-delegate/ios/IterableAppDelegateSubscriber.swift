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

  /// Reports pushes that arrive in the background. A background task of expo-notifications would do the same, but iOS
  /// launches a closed app without running its JavaScript, and would then wait for the task until it times out.
  public func application(
    _ application: UIApplication,
    didReceiveRemoteNotification userInfo: [AnyHashable: Any],
    fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void
  ) {
    PushDelegate.shared.onBackgroundMessage?(BackgroundEventTransformer.transform(userInfo))
    completionHandler(.noData)
  }
}
