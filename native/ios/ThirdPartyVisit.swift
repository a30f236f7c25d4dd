import AVFoundation
import WebKit

/// Settings for another provider's page. Empty for the exchange's own pages.
struct ThirdPartyVisit {
    /// User to whom the cookies belong. Other users don't get them, and they don't survive a restart of the
    /// app.
    let visitor: String?
    /// Script that runs in each page of the trusted host.
    let script: String
    private let end: URL?
    private let trustedHost: String

    init(_ options: [String: Any]?) {
        visitor = options?["visitor"] as? String
        script = options?["script"] as? String ?? ""
        end = (options?["endsAt"] as? String).flatMap(URL.init(string:))
        trustedHost = (options?["deviceHost"] as? String ?? "").lowercased()
    }

    /// Returns whether the URL ends the visit. Compares only host and path.
    func ends(at url: URL?) -> Bool {
        guard let host = end?.host, let path = end?.path, let url = url else { return false }
        return host.lowercased() == url.host?.lowercased() && path.lowercased() == url.path.lowercased()
    }

    /// Returns whether a page may use the camera, the microphone and files.
    func trusts(_ url: URL?) -> Bool {
        !trustedHost.isEmpty && url?.scheme == "https" && url?.host?.lowercased() == trustedHost
    }

    /// Script that disables file inputs, except on the trusted host's pages and in their frames. The web view
    /// doesn't ask the app whether a page may choose files.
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

    /// Asks the user for access to the camera or microphone, if the page may use them.
    @available(iOS 15.0, *)
    @MainActor
    func decide(on type: WKMediaCaptureType, in view: WKWebView) async -> WKPermissionDecision {
        guard trusts(view.url) else { return .deny }
        let devices: [AVMediaType] =
            type == .camera ? [.video] : type == .microphone ? [.audio] : [.video, .audio]
        for device in devices {
            guard await AVCaptureDevice.requestAccess(for: device) else { return .deny }
        }
        // The view may have opened another page in the meantime.
        return trusts(view.url) ? .grant : .deny
    }
}
