import UIKit
import WebKit

/// Shows web pages in separate web views. In the app's own, they could access the shell's plug-ins.
class WebPages {
    static let channel = "com.tembix/secure_webview_bridge"

    private let app: () -> UIView?
    private let notify: (_ event: String, _ message: [String: Any]) -> Void
    private var pages: [Int: WebPage] = [:]

    init(over app: @escaping () -> UIView?, notify: @escaping (String, [String: Any]) -> Void) {
        self.app = app
        self.notify = notify
    }

    /// Runs on the main thread, because iOS allows access to views only there.
    func call(method: String, args: Any?) -> Any? {
        let args = args as? [String: Any] ?? [:]
        if method == "deleteSiteData" {
            let host = URL(string: args["url"] as? String ?? "")?.host ?? ""
            return deleteSiteData(of: host, keepsCookies: args["keepsCookies"] as? Bool ?? false)
        }
        return DispatchQueue.main.sync { run(method, args) }
    }

    /// Deletes what the pages of a site have stored on the phone, but not the app's own settings in the same
    /// store. Responds with whether this was done within three seconds.
    private func deleteSiteData(of host: String, keepsCookies: Bool) -> LaterAnswer {
        LaterAnswer { answer in
            DispatchQueue.main.async {
                let store = WKWebsiteDataStore.default()
                let keptTypes: Set<String> = keepsCookies ? [WKWebsiteDataTypeCookies] : []
                let types = WKWebsiteDataStore.allWebsiteDataTypes().subtracting(keptTypes)
                store.fetchDataRecords(ofTypes: types) { records in
                    // Each record belongs to a domain and all its subdomains.
                    let own = records.filter { ".\(host)".hasSuffix(".\($0.displayName)") }
                    store.removeData(ofTypes: types, for: own) { answer(true) }
                }
                DispatchQueue.main.asyncAfter(deadline: .now() + 3) { answer(false) }
            }
        }
    }

    private func run(_ method: String, _ args: [String: Any]) -> Any? {
        guard let id = args["viewId"] as? Int else { return nil }
        if method == "open", let app = app() {
            let visit = ThirdPartyVisit(args["visit"] as? [String: Any])
            let isDark = args["isDark"] as? Bool ?? false
            pages[id] = WebPage(over: app, isDark: isDark, visit: visit) { [weak self] event, message in
                self?.notify(event, message.merging(["viewId": id]) { own, _ in own })
            }
        }
        guard let page = pages[id] else { return nil }
        switch method {
        case "attach":
            page.attach(args["origins"] as? [String] ?? [], epoch: args["epoch"] as? Int ?? 0)
            return true
        case "detach": page.attach([], epoch: 0)
        case "invalidate":
            page.invalidate(args["epoch"] as? Int ?? 0, except: args["exceptRequestId"] as? Int)
        case "complete":
            page.complete(args["requestId"] as? Int ?? 0, args["payload"] as? String)
        case "announce": page.announce(args["revision"] as? Int ?? 0)
        case "place":
            let number = { (name: String) in CGFloat((args[name] as? NSNumber)?.doubleValue ?? 0) }
            page.place(CGRect(x: number("x"), y: number("y"), width: number("width"), height: number("height")))
        case "cover": page.cover(args["isCovered"] as? Bool ?? false)
        case "load": page.load(args["url"] as? String ?? "")
        case "reload": page.reload()
        case "goBack": return page.goBack()
        case "showMessage": page.showMessage(args["message"] as? String ?? "")
        case "close":
            page.close()
            pages.removeValue(forKey: id)
        default: break
        }
        return nil
    }
}

/// Script for the page. Reports the document to the app, and passes responses to the page's callbacks.
private func pageScript(_ origins: [String]) -> String {
    let list = String(data: try! JSONEncoder().encode(origins), encoding: .utf8)!
    return """
        if (\(list).includes(location.origin)) {
          const app = webkit.messageHandlers.tembix;
          const runCallback = (payload) => {
            if (!payload) return;
            const { callback, value } = JSON.parse(payload);
            window[callback]?.(value);
          };
          window.tembixBridge = { postMessage: (text) => void app.postMessage(text).then(runCallback, () => {}) };
          const reportDocument = () => void app.postMessage('').catch(() => {});
          reportDocument();
          // A page restored from the back/forward cache doesn't run this script again.
          addEventListener('pageshow', (event) => event.persisted && reportDocument());
        }
        """
}

/// Web page above the app. Only pages of the origins passed to `attach` can call the app.
private class WebPage: NSObject, WKNavigationDelegate, WKUIDelegate, WKScriptMessageHandlerWithReply {
    typealias Reply = (Any?, String?) -> Void

    /// Cookies and other data of web pages, by user.
    private static var stores: [String: WKWebsiteDataStore] = [:]

    private let view: WKWebView
    private let notify: (String, [String: Any]) -> Void
    private let visit: ThirdPartyVisit
    /// Background of the exchange's own pages, which have the app's theme. Others may rely on white.
    private let pageBackground: UIColor
    private var origins: [String] = []
    /// Pending calls. A reply reaches only the document that sent the call, if it is still open.
    private var calls: [Int: Reply] = [:]
    private var lastRequest = 0
    /// Number of the open document.
    private var document = 0
    /// Number that changes when another user signs in or out.
    private var epoch = 0
    /// URL of the page that has failed to load; nil if the page is open.
    private var failedUrl: URL?
    private var observations: [NSKeyValueObservation] = []

    init(
        over app: UIView, isDark: Bool, visit: ThirdPartyVisit, notify: @escaping (String, [String: Any]) -> Void
    ) {
        self.notify = notify
        self.visit = visit
        pageBackground = isDark ? .black : .white
        let configuration = WKWebViewConfiguration()
        configuration.mediaTypesRequiringUserActionForPlayback = []
        configuration.allowsInlineMediaPlayback = true
        if let visitor = visit.visitor {
            let store = WebPage.stores[visitor] ?? .nonPersistent()
            WebPage.stores[visitor] = store
            configuration.websiteDataStore = store
        }
        if let script = visit.fileGuard { configuration.userContentController.addUserScript(script) }
        view = WKWebView(frame: .zero, configuration: configuration)
        super.init()
        view.isHidden = true
        view.isOpaque = false
        view.backgroundColor = pageBackground
        view.navigationDelegate = self
        view.uiDelegate = self
        app.addSubview(view)
        observations = [
            view.observe(\.estimatedProgress) { [weak self] view, _ in
                self?.report("progressChanged", ["progress": Int(view.estimatedProgress * 100)])
            },
            view.observe(\.title) { [weak self] view, _ in
                self?.report("titleChanged", ["title": view.title ?? ""])
            },
        ]
    }

    /// Allows pages of these origins to call the app, and no others.
    func attach(_ origins: [String], epoch: Int) {
        self.origins = origins
        self.epoch = epoch
        let content = view.configuration.userContentController
        content.removeAllUserScripts()
        content.removeScriptMessageHandler(forName: "tembix", contentWorld: .page)
        invalidate(epoch, except: nil)
        if origins.isEmpty { return }
        content.addScriptMessageHandler(self, contentWorld: .page, name: "tembix")
        let script = pageScript(origins)
        content.addUserScript(
            WKUserScript(source: script, injectionTime: .atDocumentStart, forMainFrameOnly: true))
    }

    /// Receives a page's call. The origin is reported by the web view, so the page can't fake it.
    func userContentController(
        _ controller: WKUserContentController, didReceive message: WKScriptMessage,
        replyHandler: @escaping Reply
    ) {
        let origin = originOf(message.frameInfo.securityOrigin)
        guard message.frameInfo.isMainFrame, origins.contains(origin),
            let text = message.body as? String
        else { return replyHandler(nil, nil) }
        if text.isEmpty {
            beginDocument()
            view.backgroundColor = pageBackground
            report("navigationCompleted", ["url": origin, "allowed": true])
            return replyHandler(nil, nil)
        }
        lastRequest += 1
        calls[lastRequest] = replyHandler
        let call: [String: Any] = [
            "requestId": lastRequest, "epoch": epoch, "origin": origin, "message": text,
        ]
        report("message", call)
    }

    /// Starts a new epoch. Calls from earlier ones get no response any more, except `request`.
    func invalidate(_ epoch: Int, except request: Int?) {
        self.epoch = epoch
        for (number, reply) in calls where number != request {
            reply(nil, nil)
            calls.removeValue(forKey: number)
        }
    }

    /// Responds to a call. Without a payload, the page's callback is not called.
    func complete(_ request: Int, _ payload: String?) {
        calls.removeValue(forKey: request)?(payload, nil)
    }

    /// Notifies the page that a user has signed in or out. `revision` counts these changes. Checks the
    /// origin in the page, because another provider's page may have been opened in the meantime.
    func announce(_ revision: Int) {
        let script = """
            if (origins.includes(location.origin)) window.dispatchEvent(
              new CustomEvent('tembix:native-auth-changed', { detail: { revision } }));
            """
        view.callAsyncJavaScript(
            script, arguments: ["origins": origins, "revision": revision], in: nil, in: .page)
    }

    /// Moves the page. Without a size, the page is hidden, but continues to run.
    func place(_ frame: CGRect) {
        view.isHidden = frame.isEmpty
        if !frame.isEmpty { view.frame = frame }
    }

    /// Hides the page, which continues to run as if it were visible.
    func cover(_ isCovered: Bool) {
        view.alpha = isCovered ? 0 : 1
    }

    func load(_ urlText: String) {
        if let url = URL(string: urlText) { view.load(URLRequest(url: url)) }
    }

    /// A page that has failed to load can't be reloaded, so request its URL again.
    func reload() {
        if let failedUrl = failedUrl { view.load(URLRequest(url: failedUrl)) } else { view.reload() }
    }

    /// If a page has failed to load, the previous one is still in the view. Reloading it replaces the app's
    /// error message.
    func goBack() -> Bool {
        if let failedUrl = failedUrl, let last = view.backForwardList.currentItem, last.url != failedUrl {
            view.reload()
            return true
        }
        return view.goBack() != nil
    }

    func showMessage(_ message: String) {
        let label = UILabel()
        label.text = message
        label.numberOfLines = 0
        label.textAlignment = .center
        label.textColor = .white
        label.backgroundColor = UIColor.black.withAlphaComponent(0.8)
        label.frame = view.bounds.insetBy(dx: 48, dy: view.bounds.height / 2 - 32)
        label.layer.cornerRadius = 10
        label.layer.masksToBounds = true
        view.addSubview(label)
        UIAccessibility.post(notification: .announcement, argument: message)
        DispatchQueue.main.asyncAfter(deadline: .now() + 2) { label.removeFromSuperview() }
    }

    func close() {
        attach([], epoch: 0)
        observations = []
        view.removeFromSuperview()
    }

    private func beginDocument() {
        document += 1
        failedUrl = nil
        report("navigationStarted", [:])
    }

    private func report(_ event: String, _ message: [String: Any]) {
        notify(event, message.merging(["document": document]) { own, _ in own })
    }

    private func fail(_ error: Error) {
        let problem = error as NSError
        // Another page was opened before this one had loaded.
        if problem.code == NSURLErrorCancelled { return }
        // The link opened another app or a file.
        if problem.domain == "WebKitErrorDomain", problem.code == 102 { return }
        failedUrl = problem.userInfo[NSURLErrorFailingURLErrorKey] as? URL
        report(
            "navigationFailed",
            ["code": problem.code, "description": problem.localizedDescription])
    }

    /// Ignores links that open other apps.
    func webView(
        _ webView: WKWebView, decidePolicyFor action: WKNavigationAction,
        decisionHandler: @escaping (WKNavigationActionPolicy) -> Void
    ) {
        let scheme = action.request.url?.scheme?.lowercased() ?? ""
        guard ["http", "https", "about"].contains(scheme) else { return decisionHandler(.cancel) }
        if action.targetFrame?.isMainFrame != false, visit.ends(at: action.request.url) {
            report("ended", ["url": action.request.url?.absoluteString ?? ""])
            return decisionHandler(.cancel)
        }
        // There is only this window: links that open a new one are loaded here, as on Android.
        if action.targetFrame == nil {
            webView.load(action.request)
            return decisionHandler(.cancel)
        }
        decisionHandler(.allow)
    }

    /// Reports a new document. The exchange's own pages report themselves (`pageScript`), possibly before
    /// this.
    func webView(_ webView: WKWebView, didCommit navigation: WKNavigation!) {
        if let url = webView.url, let host = url.host {
            let port = url.port.map { ":\($0)" } ?? ""
            if origins.contains("\(url.scheme ?? "")://\(host)\(port)") { return }
        }
        beginDocument()
        view.backgroundColor = .white
    }

    func webView(_ webView: WKWebView, didFinish navigation: WKNavigation!) {
        if visit.trusts(webView.url) { webView.evaluateJavaScript(visit.script) }
    }

    @available(iOS 15.0, *)
    func webView(
        _ webView: WKWebView, requestMediaCapturePermissionFor origin: WKSecurityOrigin,
        initiatedByFrame frame: WKFrameInfo, type: WKMediaCaptureType,
        decisionHandler: @escaping (WKPermissionDecision) -> Void
    ) {
        Task { @MainActor in decisionHandler(await visit.decide(on: type, in: webView)) }
    }

    func webView(_ webView: WKWebView, didFail navigation: WKNavigation!, withError error: Error) {
        fail(error)
    }

    func webView(
        _ webView: WKWebView, didFailProvisionalNavigation navigation: WKNavigation!,
        withError error: Error
    ) {
        fail(error)
    }
}

private func originOf(_ origin: WKSecurityOrigin) -> String {
    let port = origin.port == 0 ? "" : ":\(origin.port)"
    return "\(origin.protocol)://\(origin.host)\(port)"
}
