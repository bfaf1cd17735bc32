package site.client.system

import android.content.ActivityNotFoundException
import android.content.Context
import android.content.Intent
import android.media.AudioDeviceInfo
import android.media.AudioManager
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

private val headphones = listOf(
  AudioDeviceInfo.TYPE_WIRED_HEADSET,
  AudioDeviceInfo.TYPE_WIRED_HEADPHONES,
  AudioDeviceInfo.TYPE_USB_HEADSET
)

class SystemModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("ClientSystem")

    // The angle in degrees between the screen's content and the axes of the sensors.
    Function("screenAngle") {
      appContext.throwingActivity.windowManager.defaultDisplay.rotation * 90
    }

    // Stays the same as long as the client is in the list of recent applications.
    Function("taskId") {
      appContext.throwingActivity.taskId
    }

    // In a meeting the user looks at the phone, so sound comes from the loudspeaker, not from the earpiece.
    AsyncFunction("setInMeeting") { isInMeeting: Boolean ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      val audio = context.getSystemService(Context.AUDIO_SERVICE) as AudioManager
      val wearsHeadphones = audio.getDevices(AudioManager.GET_DEVICES_OUTPUTS).any { it.type in headphones }
      audio.mode = if (isInMeeting) AudioManager.MODE_IN_COMMUNICATION else AudioManager.MODE_NORMAL
      audio.isSpeakerphoneOn = isInMeeting && !wearsHeadphones
    }

    // Starts another application, by default with its main activity. Returns false if it is not installed.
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
        // JavaScript has only one type of number, so pass whole numbers as integers.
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
