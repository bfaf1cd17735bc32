import ExpoModulesCore
import WebKit

public final class SystemModule: Module {
  public func definition() -> ModuleDefinition {
    Name("ClientSystem")

    // Web views keep their cookies apart from those of the client's own requests.
    AsyncFunction("clearWebCookies") { (promise: Promise) in
      let store = WKWebsiteDataStore.default()
      store.removeData(ofTypes: [WKWebsiteDataTypeCookies], modifiedSince: Date.distantPast) {
        promise.resolve()
      }
    }.runOnQueue(.main)
  }
}
