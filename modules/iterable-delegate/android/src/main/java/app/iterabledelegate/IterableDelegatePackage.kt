package app.iterabledelegate

import android.app.Application
import android.content.Context
import com.iterable.iterableapi.IterableApi
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package

class IterableDelegatePackage : Package {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> =
    listOf(StartListener())
}

/** The CRM's SDK starts long after the app, and would take it to be in the background: it would register no device. */
private class StartListener : ApplicationLifecycleListener {
  override fun onCreate(application: Application) = IterableApi.setContext(application)
}
