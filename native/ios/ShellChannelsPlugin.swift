import AVFoundation
import Capacitor
import Foundation
import WebKit

/// Carries calls between the app and native code, each kind of them on a channel with a name.
@objc(ShellChannelsPlugin)
class ShellChannelsPlugin: CAPPlugin, CAPBridgedPlugin {
    /// Native code that the app calls. What it throws reaches the app as the call's failure. Calls have one
    /// thread: what takes its time answers a `LaterAnswer`, and holds up no order.
    typealias Handler = (_ method: String, _ args: Any?) throws -> Any?
    /// Gets what the app answered: a value, or the text of an error.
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
            try useProxy(args)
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
    private var awaited: [String: Answer] = [:]

    /// Calls the app, from the main thread. The call waits until the app listens on the channel.
    func send(channel: String, method: String, args: Any?, answer: @escaping Answer) {
        let id = UUID().uuidString
        awaited[id] = answer
        let call: [String: Any] = ["id": id, "method": method, "args": args ?? NSNull()]
        notifyListeners(channel, data: call, retainUntilConsumed: true)
    }

    /// The app's calls come from another thread, and what waits for a listener is kept in plain lists.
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
            let answer = self.awaited.removeValue(forKey: call.getString("id", ""))
            answer?(call.options["value"], call.getString("error"))
            call.resolve()
        }
    }
}

struct LaterAnswer {
    /// Of several answers the app hears the first.
    let begin: (_ answer: @escaping (Any) -> Void) -> Void
}

/// How the device writes numbers, which can differ from the usage of its language.
private func numberSymbols() -> [String: String] {
    [
        "decimalSeparator": Locale.current.decimalSeparator ?? ".",
        "groupingSeparator": Locale.current.groupingSeparator ?? ",",
    ]
}

/// In milliseconds of the phone's clock. The other one runs on while the phone sleeps, and nobody can set it.
private func phoneStart() -> Double {
    Date().timeIntervalSince1970 * 1000 - Double(clock_gettime_nsec_np(CLOCK_MONOTONIC_RAW)) / 1_000_000
}

/// Every tunnel shows up as a network interface with settings of its own.
private func isVpnActive() -> Bool {
    let settings = CFNetworkCopySystemProxySettings()?.takeRetainedValue() as? [String: Any]
    let interfaces = settings?["__SCOPED__"] as? [String: Any] ?? [:]
    return interfaces.keys.contains { name in
        ["tap", "tun", "ppp", "ipsec", "utun"].contains { name.hasPrefix($0) }
    }
}
