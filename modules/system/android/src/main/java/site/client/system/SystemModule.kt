package site.client.system

import android.content.ActivityNotFoundException
import android.content.Intent
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class SystemModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("ClientSystem")

    // By how many degrees what the screen shows is turned against the axes of the sensors.
    Function("screenAngle") {
      @Suppress("DEPRECATION")
      appContext.throwingActivity.windowManager.defaultDisplay.rotation * 90
    }

    // The same for as long as the client stands in the list of recent applications.
    Function("taskId") {
      appContext.throwingActivity.taskId
    }

    // Starts another application, where it begins by itself unless an activity is named; false when it is not there.
    AsyncFunction("openApp") { packageName: String, activity: String?, extra: Map<String, Any> ->
      open(packageName, activity, extra)
    }
  }

  private fun open(packageName: String, activity: String?, extra: Map<String, Any>): Boolean {
    val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
    val intent = if (activity != null) {
      Intent(Intent.ACTION_MAIN).setClassName(packageName, activity)
    } else {
      context.packageManager.getLaunchIntentForPackage(packageName) ?: return false
    }
    for ((name, value) in extra) {
      when (value) {
        is Boolean -> intent.putExtra(name, value)
        // JavaScript knows one kind of number.
        is Double -> if (value == value.toInt().toDouble()) intent.putExtra(name, value.toInt()) else intent.putExtra(name, value)
        else -> intent.putExtra(name, value.toString())
      }
    }
    return try {
      appContext.throwingActivity.startActivity(intent)
      true
    } catch (_: ActivityNotFoundException) {
      false
    }
  }
}
