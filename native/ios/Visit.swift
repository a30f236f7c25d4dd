import AVFoundation
import WebKit

/// What the app says of a page that isn't the exchange's own. Of an own one it says nothing.
struct Visit {
    /// Nobody else gets his cookies there, and they go with the app.
    let visitor: String?
    /// Runs in each page of the trusted host.
    let script: String
    private let end: URL?
    private let trustedHost: String

    init(_ said: [String: Any]?) {
        visitor = said?["visitor"] as? String
        script = said?["script"] as? String ?? ""
        end = (said?["endsAt"] as? String).flatMap(URL.init(string:))
        trustedHost = (said?["deviceHost"] as? String ?? "").lowercased()
    }

    /// Whatever has the host and the path of the end, with anything behind them.
    func ends(at address: URL?) -> Bool {
        guard let host = end?.host, let path = end?.path, let address = address else { return false }
        return host.lowercased() == address.host?.lowercased() && path.lowercased() == address.path.lowercased()
    }

    /// Its pages may use the camera, the microphone and files; no others may.
    func trusts(_ address: URL?) -> Bool {
        !trustedHost.isEmpty && address?.scheme == "https" && address?.host?.lowercased() == trustedHost
    }

    /// The web view asks nobody who may choose files: elsewhere such a field does nothing. What stands in a
    /// frame of the trusted host's page belongs to it.
    var fileGuard: WKUserScript? {
        guard end != nil else { return nil }
        let source = """
            const { ancestorOrigins: above, origin } = location;
            const top = above[above.length - 1] ?? origin;
            if (top !== 'https://\(trustedHost)') addEventListener('click', (event) => {
              if (event.composedPath()[0].type === 'file') event.preventDefault();
            }, true);
            """
        return WKUserScript(
            source: source, injectionTime: .atDocumentStart, forMainFrameOnly: false, in: .defaultClient)
    }

    /// Asks the user for what the page wants to use, if it may.
    @available(iOS 15.0, *)
    @MainActor
    func decide(on type: WKMediaCaptureType, in view: WKWebView) async -> WKPermissionDecision {
        guard trusts(view.url) else { return .deny }
        let devices: [AVMediaType] =
            type == .camera ? [.video] : type == .microphone ? [.audio] : [.video, .audio]
        for device in devices {
            guard await AVCaptureDevice.requestAccess(for: device) else { return .deny }
        }
        // While the user was asked, the view may have gone on to another page.
        return trusts(view.url) ? .grant : .deny
    }
}
