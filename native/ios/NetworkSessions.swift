import Network
import WebKit

/// Timeout while no data arrives, in seconds. Long, because the assistant may think for minutes. The app
/// cancels other requests earlier.
private let idleTimeout: TimeInterval = 240

/// Applies the debug proxy to the settings of each new session.
private var applyDebugProxy: (URLSessionConfiguration) -> Void = { _ in }

/// Opens a session for requests of native code. Stores neither cookies nor responses.
func openSession(for delegate: URLSessionDelegate) -> URLSession {
    let settings = URLSessionConfiguration.ephemeral
    settings.httpCookieStorage = nil
    settings.urlCache = nil
    settings.timeoutIntervalForRequest = idleTimeout
    applyDebugProxy(settings)
    return URLSession(configuration: settings, delegate: delegate, delegateQueue: .main)
}

private struct DebugProxyError: LocalizedError {
    let errorDescription: String? = "The debug proxy needs iOS 17, a host and a port"
}

/// Sends all traffic of the app through a developer's machine, until the process ends.
func useDebugProxy(_ args: Any?) throws {
    let proxy = args as? [String: String] ?? [:]
    guard #available(iOS 17.0, *), let host = proxy["host"],
        let port = NWEndpoint.Port(proxy["port"] ?? "")
    else { throw DebugProxyError() }
    let endpoint = NWEndpoint.hostPort(host: NWEndpoint.Host(host), port: port)
    let proxies = [ProxyConfiguration(httpCONNECTProxy: endpoint)]
    DispatchQueue.main.async {
        WKWebsiteDataStore.default().proxyConfigurations = proxies
        applyDebugProxy = { settings in settings.proxyConfigurations = proxies }
    }
}
