import AuthenticationServices
import Capacitor

/// Creates and uses passkeys for the app. A web page inside the shell can't do this itself.
@objc(PasskeysPlugin)
class PasskeysPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "PasskeysPlugin"
    let jsName = "Passkeys"
    let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "isSupported", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "create", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "sign", returnType: CAPPluginReturnPromise),
    ]

    /// Keeps the ceremony in memory while it waits for the user. iOS doesn't.
    private var ceremony: NSObject?

    @objc func isSupported(_ call: CAPPluginCall) {
        if #available(iOS 16.0, *) {
            call.resolve(["supported": true])
        } else {
            call.resolve(["supported": false])
        }
    }

    @objc func create(_ call: CAPPluginCall) {
        guard #available(iOS 16.0, *) else { return call.reject("Passkeys need iOS 16", "unsupported") }
        let options = call.getObject("options") ?? [:]
        let user = options["user"] as? JSObject ?? [:]
        guard
            let rpId = (options["rp"] as? JSObject)?["id"] as? String,
            let challenge = bytes(options["challenge"]),
            let userId = bytes(user["id"])
        else { return call.reject("Malformed passkey options", "other") }
        let provider = ASAuthorizationPlatformPublicKeyCredentialProvider(
            relyingPartyIdentifier: rpId)
        let request = provider.createCredentialRegistrationRequest(
            challenge: challenge, name: user["name"] as? String ?? "", userID: userId)
        if #available(iOS 17.4, *) {
            request.excludedCredentials = descriptors(options["excludeCredentials"])
        }
        begin(request, for: call)
    }

    @objc func sign(_ call: CAPPluginCall) {
        guard #available(iOS 16.0, *) else { return call.reject("Passkeys need iOS 16", "unsupported") }
        let options = call.getObject("options") ?? [:]
        guard let rpId = options["rpId"] as? String, let challenge = bytes(options["challenge"])
        else { return call.reject("Malformed passkey options", "other") }
        let provider = ASAuthorizationPlatformPublicKeyCredentialProvider(
            relyingPartyIdentifier: rpId)
        let request = provider.createCredentialAssertionRequest(challenge: challenge)
        request.allowedCredentials = descriptors(options["allowCredentials"])
        begin(request, for: call)
    }

    @available(iOS 16.0, *)
    private func begin(_ request: ASAuthorizationRequest, for call: CAPPluginCall) {
        DispatchQueue.main.async {
            let ceremony = PasskeyCeremony(call: call, window: self.bridge?.webView?.window)
            self.ceremony = ceremony
            ceremony.begin(request)
        }
    }
}

@available(iOS 16.0, *)
private func descriptors(_ value: Any?) -> [ASAuthorizationPlatformPublicKeyCredentialDescriptor] {
    (value as? [JSObject] ?? [])
        .compactMap { bytes($0["id"]) }
        .map { ASAuthorizationPlatformPublicKeyCredentialDescriptor(credentialID: $0) }
}

/// Shows the passkey sheet of iOS, and passes its result to the app.
@available(iOS 16.0, *)
private class PasskeyCeremony: NSObject, ASAuthorizationControllerDelegate,
    ASAuthorizationControllerPresentationContextProviding
{
    private let call: CAPPluginCall
    private let window: UIWindow?

    init(call: CAPPluginCall, window: UIWindow?) {
        self.call = call
        self.window = window
    }

    func begin(_ request: ASAuthorizationRequest) {
        let controller = ASAuthorizationController(authorizationRequests: [request])
        controller.delegate = self
        controller.presentationContextProvider = self
        controller.performRequests()
    }

    func presentationAnchor(for controller: ASAuthorizationController) -> ASPresentationAnchor {
        window ?? ASPresentationAnchor()
    }

    func authorizationController(
        controller: ASAuthorizationController,
        didCompleteWithAuthorization authorization: ASAuthorization
    ) {
        switch authorization.credential {
        case let registration as ASAuthorizationPlatformPublicKeyCredentialRegistration:
            resolve(
                registration.credentialID,
                [
                    "clientDataJSON": text(registration.rawClientDataJSON),
                    "attestationObject": text(registration.rawAttestationObject ?? Data()),
                ])
        case let assertion as ASAuthorizationPlatformPublicKeyCredentialAssertion:
            resolve(
                assertion.credentialID,
                [
                    "clientDataJSON": text(assertion.rawClientDataJSON),
                    "authenticatorData": text(assertion.rawAuthenticatorData),
                    "signature": text(assertion.signature),
                ])
        default:
            call.reject("iOS returned no passkey", "other")
        }
    }

    func authorizationController(
        controller: ASAuthorizationController, didCompleteWithError error: Error
    ) {
        call.reject(error.localizedDescription, problem(of: error), error)
    }

    private func resolve(_ id: Data, _ response: [String: String]) {
        call.resolve([
            "credential": [
                "id": text(id), "rawId": text(id), "type": "public-key",
                "response": response, "clientExtensionResults": [String: String](),
            ] as [String: Any]
        ])
    }
}

/// Returns a `PasskeyProblem` of the app (`src/platform/passkeys/PasskeyError.ts`).
private func problem(of error: Error) -> String {
    switch (error as? ASAuthorizationError)?.errorCode {
    case ASAuthorizationError.canceled.rawValue: return "cancelled"
    // `matchedExcludedCredential`. Older versions of iOS have no name for this code.
    case 1006: return "passkeyExists"
    case ASAuthorizationError.failed.rawValue:
        return error.localizedDescription.contains("associated") ? "wrongDomain" : "other"
    default: return "other"
    }
}

/// Decodes base64url, which WebAuthn uses for bytes.
private func bytes(_ value: Any?) -> Data? {
    guard let value = value as? String else { return nil }
    let plain = value.replacingOccurrences(of: "-", with: "+")
        .replacingOccurrences(of: "_", with: "/")
        .trimmingCharacters(in: CharacterSet(charactersIn: "="))
    return Data(base64Encoded: plain + String(repeating: "=", count: (4 - plain.count % 4) % 4))
}

private func text(_ bytes: Data) -> String {
    bytes.base64EncodedString()
        .replacingOccurrences(of: "+", with: "-")
        .replacingOccurrences(of: "/", with: "_")
        .trimmingCharacters(in: CharacterSet(charactersIn: "="))
}
