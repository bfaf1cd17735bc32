import AVFoundation
import ExpoModulesCore
import WebKit

public final class SystemModule: Module {
  private var isInMeeting = false

  public func definition() -> ModuleDefinition {
    Name("ClientSystem")

    // Web views keep their cookies apart from those of the client's own requests.
    AsyncFunction("clearWebCookies") { (promise: Promise) in
      let store = WKWebsiteDataStore.default()
      store.removeData(ofTypes: [WKWebsiteDataTypeCookies], modifiedSince: Date.distantPast) {
        promise.resolve()
      }
    }.runOnQueue(.main)

    // The same until the system ends the client, however often its scripts begin anew.
    Function("taskId") {
      Int(ProcessInfo.processInfo.processIdentifier)
    }

    // The system goes back to the earpiece whenever a voice begins or ends.
    OnCreate {
      NotificationCenter.default.addObserver(
        forName: AVAudioSession.routeChangeNotification, object: nil, queue: nil
      ) { [weak self] _ in
        self?.hearAloud()
      }
    }

    AsyncFunction("setInMeeting") { (isInMeeting: Bool) in
      self.isInMeeting = isInMeeting
      self.hearAloud()
    }
  }

  // Whoever takes part in a meeting holds the phone before him, and hears the others from the loudspeaker.
  private func hearAloud() {
    let session = AVAudioSession.sharedInstance()
    let isAtTheEar = session.currentRoute.outputs.contains { $0.portType == .builtInReceiver }
    if isInMeeting && isAtTheEar {
      try? session.overrideOutputAudioPort(.speaker)
    }
  }
}
