import AVFoundation
import ExpoModulesCore
import WebKit

public final class SystemModule: Module {
  private var isInMeeting = false

  public func definition() -> ModuleDefinition {
    Name("ClientSystem")

    // Web views have a cookie store of their own, separate from that of the client's requests.
    AsyncFunction("clearWebCookies") { (promise: Promise) in
      let store = WKWebsiteDataStore.default()
      store.removeData(ofTypes: [WKWebsiteDataTypeCookies], modifiedSince: Date.distantPast) {
        promise.resolve()
      }
    }.runOnQueue(.main)

    // Stays the same until the system ends the app, even if the JavaScript code restarts.
    Function("taskId") {
      Int(ProcessInfo.processInfo.processIdentifier)
    }

    // The system switches back to the earpiece whenever a sound starts or ends.
    OnCreate {
      NotificationCenter.default.addObserver(
        forName: AVAudioSession.routeChangeNotification, object: nil, queue: nil
      ) { [weak self] _ in
        self?.useLoudspeaker()
      }
    }

    AsyncFunction("setInMeeting") { (isInMeeting: Bool) in
      self.isInMeeting = isInMeeting
      self.useLoudspeaker()
    }
  }

  // In a meeting the user looks at the phone, so sound comes from the loudspeaker, not from the earpiece.
  private func useLoudspeaker() {
    let session = AVAudioSession.sharedInstance()
    let isAtTheEar = session.currentRoute.outputs.contains { $0.portType == .builtInReceiver }
    if isInMeeting && isAtTheEar {
      try? session.overrideOutputAudioPort(.speaker)
    }
  }
}
