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

/** Sends all traffic of the app through a developer's machine, until the process ends. */
class DebugProxy extends ProxySelector implements ShellChannelsPlugin.Handler {

    private volatile Proxy debugProxy;

    @Override
    public Object call(String method, Object args) throws JSONException {
        JSONObject proxy = (JSONObject) args;
        String host = proxy.getString("host");
        int port = proxy.getInt("port");
        debugProxy = new Proxy(Proxy.Type.HTTP, InetSocketAddress.createUnresolved(host, port));
        ProxyConfig config = new ProxyConfig.Builder().addProxyRule(host + ":" + port).build();
        ProxyController.getInstance().setProxyOverride(config, Runnable::run, () -> {});
        return null;
    }

    /** Used by native code. Without a debug proxy, the phone's settings apply. */
    @Override
    public List<Proxy> select(URI url) {
        return debugProxy == null ? ProxySelector.getDefault().select(url) : List.of(debugProxy);
    }

    @Override
    public void connectFailed(URI url, SocketAddress proxy, IOException problem) {}
}
