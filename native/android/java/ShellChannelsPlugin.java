package com.tembix.app;

import android.content.res.Configuration;
import android.os.SystemClock;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.HashMap;
import java.util.Map;
import java.util.UUID;
import java.util.concurrent.CompletableFuture;
import java.util.concurrent.ConcurrentHashMap;
import okhttp3.OkHttpClient;

/** Carries calls between the app and native code, each kind of them on a channel with a name. */
@CapacitorPlugin(name = "ShellChannels")
public class ShellChannelsPlugin extends Plugin {

    /**
     * Native code that the app calls. What it throws reaches the app as the call's failure. Calls have one thread:
     * what takes its time answers a `CompletableFuture`, and holds up no order.
     */
    public interface Handler {
        Object call(String method, Object args) throws Exception;
    }

    /** Gets what the app answered: a value, or the text of an error. */
    public interface Answer {
        void receive(Object value, String error);
    }

    private final Map<String, Handler> handlers = new HashMap<>();
    private final Map<String, Answer> awaited = new ConcurrentHashMap<>();
    private FloatingWindow floatingWindow;
    private StreamSockets sockets;
    private HttpRequests requests;

    @Override
    public void load() {
        DebugProxy proxy = new DebugProxy();
        OkHttpClient network = new OkHttpClient.Builder()
            .proxySelector(proxy)
            .dns(new SureAddressesFirst())
            // The token of a stream is for the exchange alone.
            .followRedirects(false)
            .build();
        handlers.put("decimal_separation", new NumberSymbols());
        // The second one runs on while the phone sleeps, and nobody can set it.
        handlers.put("phone_start", (method, args) -> System.currentTimeMillis() - SystemClock.elapsedRealtime());
        handlers.put("vpn_detector", new VpnDetector(getContext()));
        handlers.put("camera_access", new CameraAccess(getActivity()));
        handlers.put(PrivacyWindow.CHANNEL, new PrivacyWindow(getActivity()));
        sockets = new StreamSockets(this, network);
        handlers.put(StreamSockets.CHANNEL, sockets);
        requests = new HttpRequests(this, network);
        handlers.put(HttpRequests.CHANNEL, requests);
        handlers.put(WebPages.CHANNEL, new WebPages(this));
        handlers.put("debug_proxy", proxy);
        floatingWindow = new FloatingWindow(this);
        handlers.put(FloatingWindow.CHANNEL, floatingWindow);
    }

    /** Behind others, or while the phone slept, connections may have died unnoticed. */
    @Override
    protected void handleOnRestart() {
        getBridge().execute(requests::leaveConnections);
    }

    @Override
    protected void handleOnDestroy() {
        floatingWindow.close();
        sockets.close();
        // To close a connection may take a while, which Android forbids on this thread.
        getBridge().execute(requests::close);
    }

    /** The screen may have been split, or be whole again. */
    @Override
    protected void handleOnConfigurationChanged(Configuration configuration) {
        send(PrivacyWindow.CHANNEL, "multiWindowChanged", null, (value, error) -> {});
    }

    /** Calls the app. The call waits until the app listens on the channel. */
    public void send(String channel, String method, Object args, Answer answer) {
        String id = UUID.randomUUID().toString();
        awaited.put(id, answer);
        JSObject call = new JSObject();
        call.put("id", id);
        call.put("method", method);
        call.put("args", args);
        synchronized (this) {
            notifyListeners(channel, call, true);
        }
    }

    /** Native code calls from many threads, and what waits for a listener is kept in plain lists. */
    @Override
    @PluginMethod(returnType = PluginMethod.RETURN_NONE)
    public synchronized void addListener(PluginCall call) {
        super.addListener(call);
    }

    @PluginMethod
    public void invoke(PluginCall call) {
        Handler handler = handlers.get(call.getString("channel"));
        if (handler == null) {
            call.unimplemented("No such channel");
            return;
        }
        try {
            Object value = handler.call(call.getString("method"), call.getData().opt("args"));
            if (value instanceof CompletableFuture<?> later) later.thenAccept(done -> resolve(call, done));
            else resolve(call, value);
        } catch (Exception exception) {
            call.reject(exception.getMessage(), exception);
        }
    }

    private static void resolve(PluginCall call, Object value) {
        JSObject result = new JSObject();
        result.put("value", value);
        call.resolve(result);
    }

    @PluginMethod
    public void answer(PluginCall call) {
        Answer answer = awaited.remove(call.getString("id", ""));
        if (answer != null) {
            answer.receive(call.getData().opt("value"), call.getString("error"));
        }
        call.resolve();
    }
}
