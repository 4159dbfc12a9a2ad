package app.oldintents

import android.app.Activity
import android.app.Application
import android.content.Context
import android.content.Intent
import android.os.Bundle
import com.facebook.react.ReactActivity
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import io.branch.rnbranch.RNBranchModule

class OldIntentsPackage : Package {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> =
    listOf(StartListener())
}

private class StartListener : ApplicationLifecycleListener {
  override fun onCreate(application: Application) =
    application.registerActivityLifecycleCallbacks(OldIntents())
}

/**
 * Android gives an app that it has ended its first intent again when the viewer comes back: a link or push that was
 * followed long ago. Nobody gets to see that one. Before Android 10 there is no moment for it.
 */
private class OldIntents : Application.ActivityLifecycleCallbacks {
  override fun onActivityPreCreated(activity: Activity, savedInstanceState: Bundle?) {
    val isFromHistory = (activity.intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (activity !is ReactActivity || (savedInstanceState == null && !isFromHistory)) return
    activity.intent = Intent(Intent.ACTION_MAIN)
    // Who comes back by a new link or push brings it before the app is in front: too early for the link service, which
    // would crash.
    RNBranchModule.initSession(null, activity)
  }

  override fun onActivityCreated(activity: Activity, savedInstanceState: Bundle?) {}

  override fun onActivityStarted(activity: Activity) {}

  override fun onActivityResumed(activity: Activity) {}

  override fun onActivityPaused(activity: Activity) {}

  override fun onActivityStopped(activity: Activity) {}

  override fun onActivitySaveInstanceState(activity: Activity, outState: Bundle) {}

  override fun onActivityDestroyed(activity: Activity) {}
}
