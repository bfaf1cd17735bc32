package site.client.system

import android.app.Activity
import android.content.Intent
import android.os.Bundle

/**
 * Opens the client with the URL of a link, without any extras. The client would mistake extras from a web page for the
 * data of a notification.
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
