import UIKit

/// The app's requests to other hosts, which let no page read their answers.
class HttpRequests: NSObject, URLSessionDataDelegate {
    static let channel = "com.raduvaza.request"

    private struct Request {
        let task: URLSessionTask
        let followsRedirects: Bool
        var body: Data?
        /// Any byte of its body, also by a try that the system has made anew. Of what has none nobody knows.
        var hasLeft: Bool
    }

    private let tell: (_ event: String, _ message: [String: Any]) -> Void
    private var requests: [String: Request] = [:]
    private lazy var session = openSession(for: self)

    init(tell: @escaping (_ event: String, _ message: [String: Any]) -> Void) {
        self.tell = tell
        super.init()
        // While the phone slept connections may have died unnoticed: what comes next makes new ones. On a dead
        // one an order, which has one try, would be lost.
        NotificationCenter.default.addObserver(
            forName: UIApplication.willEnterForegroundNotification, object: nil, queue: .main
        ) { [weak self] _ in self?.session.flush {} }
    }

    /// Everything happens on the main thread, in the order in which it came.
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
        guard let address = URL(string: call["address"] as? String ?? "") else {
            tell("fail", ["id": id, "content": "malformed address"])
            return
        }
        var request = URLRequest(url: address)
        request.httpMethod = call["method"] as? String
        for (name, value) in call["headers"] as? [String: String] ?? [:] {
            request.setValue(value, forHTTPHeaderField: name)
        }
        // A session of its own has no kept connections.
        let isFresh = call["isFresh"] as? Bool ?? false
        let session = isFresh ? openSession(for: self) : self.session
        request.timeoutInterval = session.configuration.timeoutIntervalForRequest
        let body = (call["body"] as? String).flatMap { Data(base64Encoded: $0) }
        if let body = body { request.setValue(String(body.count), forHTTPHeaderField: "Content-Length") }
        let task: URLSessionTask =
            body == nil
            ? session.dataTask(with: request) : session.uploadTask(withStreamedRequest: request)
        task.taskDescription = id
        requests[id] = Request(
            task: task, followsRedirects: call["followsRedirects"] as? Bool ?? false, body: body,
            hasLeft: body == nil)
        task.resume()
        if isFresh { session.finishTasksAndInvalidate() }
        // An order that leaves late buys at the price of then. After the phone has slept this is when the app returns.
        guard body != nil, let latest = call["leavesBefore"] as? NSNumber else { return }
        let left = latest.doubleValue / 1000 - Date().timeIntervalSince1970
        DispatchQueue.main.asyncAfter(wallDeadline: .now() + left) {
            if task.countOfBytesSent == 0 { task.cancel() }
        }
    }

    /// Of what the app has cancelled it hears nothing more.
    private func report(_ event: String, of task: URLSessionTask, _ message: [String: Any] = [:]) {
        guard let id = task.taskDescription, requests[id] != nil else { return }
        tell(event, message.merging(["id": id]) { own, _ in own })
    }

    /// The system asks again when the connection broke before the answer: but an order leaves once.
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
        requests[task.taskDescription ?? ""]?.hasLeft = true
    }

    /// It would take the token along to another host.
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
        // Whoever answers has heard of it.
        requests[dataTask.taskDescription ?? ""]?.hasLeft = true
        // A redirect that wasn't followed comes as an answer, and is none.
        guard let answer = response as? HTTPURLResponse, !(300..<400).contains(answer.statusCode)
        else { return completionHandler(.cancel) }
        let type = answer.value(forHTTPHeaderField: "Content-Type") ?? ""
        report("begin", of: dataTask, ["status": answer.statusCode, "type": type])
        completionHandler(.allow)
    }

    func urlSession(_ session: URLSession, dataTask: URLSessionDataTask, didReceive data: Data) {
        report("data", of: dataTask, ["content": data.base64EncodedString()])
    }

    func urlSession(_ session: URLSession, task: URLSessionTask, didCompleteWithError error: Error?) {
        if let problem = error as NSError? {
            // By now it is certain: the last bytes may have left while it was cancelled.
            let hasLeft = requests[task.taskDescription ?? ""]?.hasLeft ?? true
            report(
                "fail", of: task,
                [
                    "content": "\(problem.domain) \(problem.code)",
                    "neverLeft": !hasLeft && task.countOfBytesSent == 0
                        && problem.code == NSURLErrorCancelled,
                ])
        } else {
            report("end", of: task)
        }
        requests.removeValue(forKey: task.taskDescription ?? "")
    }
}
