package com.tembix.app;

import androidx.webkit.ProxyConfig;
import androidx.webkit.ProxyController;
import java.io.IOException;
import java.net.InetSocketAddress;
import java.net.Proxy;
import java.net.ProxySelector;
import java.net.SocketAddress;
import java.net.URI;
import java.util.List;
import org.json.JSONException;
import org.json.JSONObject;

/** Leads all that the app loads over a developer's machine, from now to the end of the process. */
class DebugProxy extends ProxySelector implements ShellChannelsPlugin.Handler {

    private volatile Proxy machine;

    @Override
    public Object call(String method, Object args) throws JSONException {
        JSONObject proxy = (JSONObject) args;
        String host = proxy.getString("host");
        int port = proxy.getInt("port");
        machine = new Proxy(Proxy.Type.HTTP, InetSocketAddress.createUnresolved(host, port));
        ProxyConfig config = new ProxyConfig.Builder().addProxyRule(host + ":" + port).build();
        ProxyController.getInstance().setProxyOverride(config, Runnable::run, () -> {});
        return null;
    }

    /** For requests of native code. Without a developer's machine the phone's own settings hold. */
    @Override
    public List<Proxy> select(URI address) {
        return machine == null ? ProxySelector.getDefault().select(address) : List.of(machine);
    }

    @Override
    public void connectFailed(URI address, SocketAddress proxy, IOException problem) {}
}
