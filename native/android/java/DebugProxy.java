package com.tembix.app;

import androidx.webkit.ProxyConfig;
import androidx.webkit.ProxyController;
import org.json.JSONException;
import org.json.JSONObject;

/** Leads all that the page loads over a developer's machine, from now to the end of the process. */
class DebugProxy implements ShellChannelsPlugin.Handler {

    @Override
    public Object call(String method, Object args) throws JSONException {
        JSONObject proxy = (JSONObject) args;
        ProxyConfig config = new ProxyConfig.Builder()
            .addProxyRule(proxy.getString("host") + ":" + proxy.getString("port"))
            .build();
        ProxyController.getInstance().setProxyOverride(config, Runnable::run, () -> {});
        return null;
    }
}
