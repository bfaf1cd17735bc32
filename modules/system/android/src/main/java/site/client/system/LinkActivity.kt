package site.client.system

import android.app.Activity
import android.content.Intent
import android.os.Bundle

/**
 * Opens the client by the address of a link, and leaves behind whatever else its sender has added: the client would take
 * that for the message of a notification.
 */
class LinkActivity : Activity() {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    packageManager.getLaunchIntentForPackage(packageName)?.let { client ->
      startActivity(client.setAction(Intent.ACTION_VIEW).setData(intent.data))
    }
    finish()
  }
}
