import ExpoModulesCore

public final class IterableDelegateModule: Module {
  public func definition() -> ModuleDefinition {
    Name("IterableDelegate")

    Events("onForegroundMessage")

    OnStartObserving {
      PushDelegate.shared.onForegroundMessage = { [weak self] message in
        self?.sendEvent("onForegroundMessage", message)
      }
    }

    OnStopObserving {
      PushDelegate.shared.onForegroundMessage = nil
    }
  }
}
