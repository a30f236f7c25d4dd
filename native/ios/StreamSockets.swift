import Foundation

/// WebSockets that send headers with the handshake. Those of a web page can't.
class StreamSockets: NSObject, URLSessionWebSocketDelegate {
    static let channel = "com.raduvaza.stream_socket"

    private let notify: (_ event: String, _ message: [String: Any]) -> Void
    private var sockets: [String: URLSessionWebSocketTask] = [:]
    private lazy var session = openSession(for: self)

    init(notify: @escaping (_ event: String, _ message: [String: Any]) -> Void) {
        self.notify = notify
    }

    /// Runs all calls on the main thread, in the order in which they arrive.
    func call(method: String, args: Any?) {
        guard let call = args as? [String: Any], let id = call["id"] as? String else { return }
        DispatchQueue.main.async {
            switch method {
            case "open": self.open(id, call)
            case "send": self.sockets[id]?.send(.string(call["text"] as? String ?? "")) { _ in }
            default: self.sockets.removeValue(forKey: id)?.cancel(with: .normalClosure, reason: nil)
            }
        }
    }

    private func open(_ id: String, _ call: [String: Any]) {
        guard let url = URL(string: call["url"] as? String ?? "") else {
            notify("close", ["id": id])
            return
        }
        var handshake = URLRequest(url: url)
        for (name, value) in call["headers"] as? [String: String] ?? [:] {
            handshake.setValue(value, forHTTPHeaderField: name)
        }
        let socket = session.webSocketTask(with: handshake)
        socket.taskDescription = id
        sockets[id] = socket
        socket.resume()
        listen(to: socket, id)
    }

    private func listen(to socket: URLSessionWebSocketTask, _ id: String) {
        socket.receive { result in
            DispatchQueue.main.async {
                // After a failure, the session reports the end of the task (`didCompleteWithError`).
                guard self.sockets[id] === socket, case .success(let message) = result else { return }
                if case .string(let text) = message {
                    self.notify("text", ["id": id, "content": text])
                } else if case .data(let data) = message {
                    self.notify("data", ["id": id, "content": data.base64EncodedString()])
                }
                self.listen(to: socket, id)
            }
        }
    }

    func urlSession(
        _ session: URLSession, webSocketTask: URLSessionWebSocketTask,
        didOpenWithProtocol protocol: String?
    ) {
        notify("open", ["id": webSocketTask.taskDescription ?? ""])
    }

    /// A redirect would send the token to another host.
    func urlSession(
        _ session: URLSession, task: URLSessionTask,
        willPerformHTTPRedirection response: HTTPURLResponse, newRequest request: URLRequest,
        completionHandler: @escaping (URLRequest?) -> Void
    ) {
        completionHandler(nil)
    }

    func urlSession(_ session: URLSession, task: URLSessionTask, didCompleteWithError error: Error?) {
        guard let id = task.taskDescription, sockets.removeValue(forKey: id) != nil else { return }
        notify("close", ["id": id])
    }
}
