import Network
import WebKit

/// How long nothing may come. The app ends sooner what takes too long for it: the assistant thinks for minutes.
private let longestSilence: TimeInterval = 240

/// Changes the settings of each session that begins later.
private var leadOverProxy: (URLSessionConfiguration) -> Void = { _ in }

/// For all that native code asks of other hosts: no cookie and no answer is kept.
func openSession(for delegate: URLSessionDelegate) -> URLSession {
    let settings = URLSessionConfiguration.ephemeral
    settings.httpCookieStorage = nil
    settings.urlCache = nil
    settings.timeoutIntervalForRequest = longestSilence
    leadOverProxy(settings)
    return URLSession(configuration: settings, delegate: delegate, delegateQueue: .main)
}

private struct NoProxy: LocalizedError {
    let errorDescription: String? = "A proxy needs iOS 17, a host and a port"
}

/// Leads all that the app loads over a developer's machine, from now to the end of the process.
func useProxy(_ args: Any?) throws {
    let proxy = args as? [String: String] ?? [:]
    guard #available(iOS 17.0, *), let host = proxy["host"],
        let port = NWEndpoint.Port(proxy["port"] ?? "")
    else { throw NoProxy() }
    let endpoint = NWEndpoint.hostPort(host: NWEndpoint.Host(host), port: port)
    let machine = [ProxyConfiguration(httpCONNECTProxy: endpoint)]
    DispatchQueue.main.async {
        WKWebsiteDataStore.default().proxyConfigurations = machine
        leadOverProxy = { settings in settings.proxyConfigurations = machine }
    }
}
