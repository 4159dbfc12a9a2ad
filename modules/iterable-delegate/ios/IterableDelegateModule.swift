import ExpoModulesCore

public final class IterableDelegateModule: Module {
  public func definition() -> ModuleDefinition {
    Name("IterableDelegate")

    Events("onForegroundMessage", "onBackgroundMessage")

    OnStartObserving("onForegroundMessage") {
      PushDelegate.shared.onForegroundMessage = { [weak self] message in
        self?.sendEvent("onForegroundMessage", message)
      }
    }

    OnStopObserving("onForegroundMessage") {
      PushDelegate.shared.onForegroundMessage = nil
    }

    OnStartObserving("onBackgroundMessage") {
      PushDelegate.shared.onBackgroundMessage = { [weak self] message in
        self?.sendEvent("onBackgroundMessage", message)
      }
    }

    OnStopObserving("onBackgroundMessage") {
      PushDelegate.shared.onBackgroundMessage = nil
    }
  }
}
