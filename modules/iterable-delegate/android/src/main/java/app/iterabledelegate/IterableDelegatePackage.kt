package app.iterabledelegate

import android.app.Application
import android.content.Context
import com.iterable.iterableapi.IterableApi
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package

class IterableDelegatePackage : Package {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> =
    listOf(LaunchListener())
}

/**
 * Workaround for @iterable/react-native-sdk 2.2.1: lets Iterable's native SDK observe the app from the launch on.
 * Without this, the SDK only starts when JavaScript calls it. It would then assume that the app is in the background,
 * and wouldn't register the device for pushes.
 */
private class LaunchListener : ApplicationLifecycleListener {
  override fun onCreate(application: Application) = IterableApi.setContext(application)
}
