import AVFoundation
import Capacitor
import Foundation
import WebKit

/// Passes calls between the app and native code, on named channels.
@objc(ShellChannelsPlugin)
class ShellChannelsPlugin: CAPPlugin, CAPBridgedPlugin {
    /// Native code that the app can call. Errors are returned to the app. All calls share one thread: if one
    /// takes long, return a `LaterAnswer`, otherwise it delays orders.
    typealias Handler = (_ method: String, _ args: Any?) throws -> Any?
    /// Called with the app's response: a value, or the text of an error.
    typealias Answer = (_ value: Any?, _ error: String?) -> Void

    let identifier = "ShellChannelsPlugin"
    let jsName = "ShellChannels"
    let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "invoke", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "answer", returnType: CAPPluginReturnPromise),
    ]

    private lazy var sockets = StreamSockets { [weak self] event, message in
        self?.send(channel: StreamSockets.channel, method: event, args: message) { _, _ in }
    }
    private lazy var requests = HttpRequests { [weak self] event, message in
        self?.send(channel: HttpRequests.channel, method: event, args: message) { _, _ in }
    }
    private lazy var webPages = WebPages(over: { [weak self] in self?.webView }) {
        [weak self] event, message in
        self?.send(channel: WebPages.channel, method: event, args: message) { _, _ in }
    }
    private lazy var handlers: [String: Handler] = [
        "decimal_separation": { _, _ in numberSymbols() },
        "phone_start": { _, _ in phoneStart() },
        "vpn_detector": { _, _ in isVpnActive() },
        "camera_access": { _, _ in
            AVCaptureDevice.authorizationStatus(for: .video) == .denied
        },
        "debug_proxy": { _, args in
            try useDebugProxy(args)
            return nil
        },
        WebPages.channel: { [weak self] method, args in
            self?.webPages.call(method: method, args: args)
        },
        StreamSockets.channel: { [weak self] method, args in
            self?.sockets.call(method: method, args: args)
            return nil
        },
        HttpRequests.channel: { [weak self] method, args in
            self?.requests.call(method: method, args: args)
            return nil
        },
    ]
    private var pendingAnswers: [String: Answer] = [:]

    /// Calls the app, from the main thread. The call is queued until the app listens on the channel.
    func send(channel: String, method: String, args: Any?, answer: @escaping Answer) {
        let id = UUID().uuidString
        pendingAnswers[id] = answer
        let call: [String: Any] = ["id": id, "method": method, "args": args ?? NSNull()]
        notifyListeners(channel, data: call, retainUntilConsumed: true)
    }

    /// Runs on the main thread, like `send`: Capacitor keeps queued calls in lists that aren't thread-safe.
    override func addListener(_ call: CAPPluginCall) {
        DispatchQueue.main.sync { super.addListener(call) }
    }

    @objc func invoke(_ call: CAPPluginCall) {
        guard let handler = handlers[call.getString("channel", "")] else {
            call.unimplemented("No such channel")
            return
        }
        do {
            let value = try handler(call.getString("method", ""), call.options["args"])
            if let later = value as? LaterAnswer {
                later.begin { call.resolve(["value": $0]) }
            } else {
                call.resolve(["value": value ?? NSNull()])
            }
        } catch {
            call.reject(error.localizedDescription)
        }
    }

    @objc func answer(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            let answer = self.pendingAnswers.removeValue(forKey: call.getString("id", ""))
            answer?(call.options["value"], call.getString("error"))
            call.resolve()
        }
    }
}

struct LaterAnswer {
    /// May call `answer` several times. The app receives only the first value.
    let begin: (_ answer: @escaping (Any) -> Void) -> Void
}

/// Returns the phone's separators for numbers. They can differ from those of its language.
private func numberSymbols() -> [String: String] {
    [
        "decimalSeparator": Locale.current.decimalSeparator ?? ".",
        "groupingSeparator": Locale.current.groupingSeparator ?? ",",
    ]
}

/// Returns when the phone was started, in milliseconds since 1970. `CLOCK_MONOTONIC_RAW` can't be set, and
/// continues while the phone sleeps.
private func phoneStart() -> Double {
    Date().timeIntervalSince1970 * 1000 - Double(clock_gettime_nsec_np(CLOCK_MONOTONIC_RAW)) / 1_000_000
}

/// Each VPN has its own network interface in these settings.
private func isVpnActive() -> Bool {
    let settings = CFNetworkCopySystemProxySettings()?.takeRetainedValue() as? [String: Any]
    let interfaces = settings?["__SCOPED__"] as? [String: Any] ?? [:]
    return interfaces.keys.contains { name in
        ["tap", "tun", "ppp", "ipsec", "utun"].contains { name.hasPrefix($0) }
    }
}
