import UIKit

/// Sends requests to other hosts. A web page couldn't read their responses (CORS).
class HttpRequests: NSObject, URLSessionDataDelegate {
    static let channel = "com.raduvaza.request"

    private struct Request {
        let task: URLSessionTask
        let followsRedirects: Bool
        var body: Data?
        /// Whether any byte of the body was sent, even by a retry of iOS. True without a body, because iOS
        /// doesn't report this then.
        var wasSent: Bool
    }

    private let notify: (_ event: String, _ message: [String: Any]) -> Void
    private var requests: [String: Request] = [:]
    private lazy var session = openSession(for: self)

    init(notify: @escaping (_ event: String, _ message: [String: Any]) -> Void) {
        self.notify = notify
        super.init()
        // While the phone slept, connections may have died unnoticed. An order is sent only once, and would
        // be lost on one of them. So later requests open new ones.
        NotificationCenter.default.addObserver(
            forName: UIApplication.willEnterForegroundNotification, object: nil, queue: .main
        ) { [weak self] _ in self?.session.flush {} }
    }

    /// Runs all calls on the main thread, in the order in which they arrive.
    func call(method: String, args: Any?) {
        guard let call = args as? [String: Any], let id = call["id"] as? String else { return }
        DispatchQueue.main.async {
            if method == "open" {
                self.open(id, call)
            } else {
                self.requests.removeValue(forKey: id)?.task.cancel()
            }
        }
    }

    private func open(_ id: String, _ call: [String: Any]) {
        guard let url = URL(string: call["url"] as? String ?? "") else {
            notify("fail", ["id": id, "content": "malformed URL"])
            return
        }
        var request = URLRequest(url: url)
        request.httpMethod = call["method"] as? String
        for (name, value) in call["headers"] as? [String: String] ?? [:] {
            request.setValue(value, forHTTPHeaderField: name)
        }
        // A new session has no open connections that could be dead.
        let needsNewConnection = call["needsNewConnection"] as? Bool ?? false
        let session = needsNewConnection ? openSession(for: self) : self.session
        request.timeoutInterval = session.configuration.timeoutIntervalForRequest
        let body = (call["body"] as? String).flatMap { Data(base64Encoded: $0) }
        if let body = body { request.setValue(String(body.count), forHTTPHeaderField: "Content-Length") }
        let task: URLSessionTask =
            body == nil
            ? session.dataTask(with: request) : session.uploadTask(withStreamedRequest: request)
        task.taskDescription = id
        requests[id] = Request(
            task: task, followsRedirects: call["followsRedirects"] as? Bool ?? false, body: body,
            wasSent: body == nil)
        task.resume()
        if needsNewConnection { session.finishTasksAndInvalidate() }
        // Cancel requests that haven't been sent in time, because a late order is filled at another price. If
        // the phone sleeps at that time, this runs when the app returns.
        guard body != nil, let deadline = call["sendBefore"] as? NSNumber else { return }
        let remaining = deadline.doubleValue / 1000 - Date().timeIntervalSince1970
        DispatchQueue.main.asyncAfter(wallDeadline: .now() + remaining) {
            if task.countOfBytesSent == 0 { task.cancel() }
        }
    }

    /// Reports nothing about cancelled requests.
    private func report(_ event: String, of task: URLSessionTask, _ message: [String: Any] = [:]) {
        guard let id = task.taskDescription, requests[id] != nil else { return }
        notify(event, message.merging(["id": id]) { own, _ in own })
    }

    /// Provides the body only once. iOS asks for it again if the connection breaks before the response, but
    /// an order must not be sent twice.
    func urlSession(
        _ session: URLSession, task: URLSessionTask,
        needNewBodyStream completionHandler: @escaping (InputStream?) -> Void
    ) {
        let id = task.taskDescription ?? ""
        let body = requests[id]?.body
        requests[id]?.body = nil
        completionHandler(body.map { InputStream(data: $0) })
    }

    func urlSession(
        _ session: URLSession, task: URLSessionTask, didSendBodyData bytesSent: Int64,
        totalBytesSent: Int64, totalBytesExpectedToSend: Int64
    ) {
        requests[task.taskDescription ?? ""]?.wasSent = true
    }

    /// Otherwise a redirect could send the token to another host.
    func urlSession(
        _ session: URLSession, task: URLSessionTask,
        willPerformHTTPRedirection response: HTTPURLResponse, newRequest request: URLRequest,
        completionHandler: @escaping (URLRequest?) -> Void
    ) {
        let mayFollow = requests[task.taskDescription ?? ""]?.followsRedirects ?? false
        completionHandler(mayFollow ? request : nil)
    }

    func urlSession(
        _ session: URLSession, dataTask: URLSessionDataTask, didReceive response: URLResponse,
        completionHandler: @escaping (URLSession.ResponseDisposition) -> Void
    ) {
        // If there is a response, the request was sent.
        requests[dataTask.taskDescription ?? ""]?.wasSent = true
        // A redirect that wasn't followed arrives as a response. Report a failure instead.
        guard let httpResponse = response as? HTTPURLResponse, !(300..<400).contains(httpResponse.statusCode)
        else { return completionHandler(.cancel) }
        let type = httpResponse.value(forHTTPHeaderField: "Content-Type") ?? ""
        report("begin", of: dataTask, ["status": httpResponse.statusCode, "type": type])
        completionHandler(.allow)
    }

    func urlSession(_ session: URLSession, dataTask: URLSessionDataTask, didReceive data: Data) {
        report("data", of: dataTask, ["content": data.base64EncodedString()])
    }

    func urlSession(_ session: URLSession, task: URLSessionTask, didCompleteWithError error: Error?) {
        if let problem = error as NSError? {
            // Check this only now, because the last bytes may have been sent during the cancellation.
            let wasSent = requests[task.taskDescription ?? ""]?.wasSent ?? true
            report(
                "fail", of: task,
                [
                    "content": "\(problem.domain) \(problem.code)",
                    "wasNeverSent": !wasSent && task.countOfBytesSent == 0
                        && problem.code == NSURLErrorCancelled,
                ])
        } else {
            report("end", of: task)
        }
        requests.removeValue(forKey: task.taskDescription ?? "")
    }
}
