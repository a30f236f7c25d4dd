import Capacitor

class MainViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(ShellChannelsPlugin())
        bridge?.registerPluginInstance(PasskeysPlugin())
    }
}
