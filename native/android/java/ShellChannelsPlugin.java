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

/** Passes calls between the app and native code, on named channels. */
@CapacitorPlugin(name = "ShellChannels")
public class ShellChannelsPlugin extends Plugin {

    /**
     * Native code that the app can call. Exceptions are returned to the app. All calls share one thread: if one takes
     * long, return a `CompletableFuture`, otherwise it delays orders.
     */
    public interface Handler {
        Object call(String method, Object args) throws Exception;
    }

    /** Called with the app's response: a value, or the text of an error. */
    public interface Answer {
        void receive(Object value, String error);
    }

    private final Map<String, Handler> handlers = new HashMap<>();
    private final Map<String, Answer> pendingAnswers = new ConcurrentHashMap<>();
    private FloatingWindow floatingWindow;
    private StreamSockets sockets;
    private HttpRequests requests;

    @Override
    public void load() {
        DebugProxy proxy = new DebugProxy();
        OkHttpClient network = new OkHttpClient.Builder()
            .proxySelector(proxy)
            .dns(new Ipv4First())
            // A redirect would send the stream's token to another host.
            .followRedirects(false)
            .build();
        handlers.put("decimal_separation", new NumberSymbols());
        // Time at which the phone was started. `elapsedRealtime` can't be set, and continues while the phone sleeps.
        handlers.put("phone_start", (method, args) -> System.currentTimeMillis() - SystemClock.elapsedRealtime());
        handlers.put("vpn_detector", new VpnDetector(getContext()));
        handlers.put("camera_access", new CameraAccess(getActivity()));
        handlers.put(SplitScreenDetector.CHANNEL, new SplitScreenDetector(getActivity()));
        sockets = new StreamSockets(this, network);
        handlers.put(StreamSockets.CHANNEL, sockets);
        requests = new HttpRequests(this, network);
        handlers.put(HttpRequests.CHANNEL, requests);
        handlers.put(WebPages.CHANNEL, new WebPages(this));
        handlers.put("debug_proxy", proxy);
        floatingWindow = new FloatingWindow(this);
        handlers.put(FloatingWindow.CHANNEL, floatingWindow);
    }

    /** In the background, or while the phone slept, connections may have died unnoticed. */
    @Override
    protected void handleOnRestart() {
        getBridge().execute(requests::replaceConnections);
    }

    @Override
    protected void handleOnDestroy() {
        floatingWindow.close();
        sockets.close();
        // Closing a connection can block, which Android forbids on the UI thread.
        getBridge().execute(requests::close);
    }

    /** The user may have started or ended a split screen. */
    @Override
    protected void handleOnConfigurationChanged(Configuration configuration) {
        send(SplitScreenDetector.CHANNEL, "multiWindowChanged", null, (value, error) -> {});
    }

    /** Calls the app. The call is queued until the app listens on the channel. */
    public void send(String channel, String method, Object args, Answer answer) {
        String id = UUID.randomUUID().toString();
        pendingAnswers.put(id, answer);
        JSObject call = new JSObject();
        call.put("id", id);
        call.put("method", method);
        call.put("args", args);
        synchronized (this) {
            notifyListeners(channel, call, true);
        }
    }

    /** Capacitor keeps queued calls in lists that aren't thread-safe, and many threads call `send`. */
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
            if (value instanceof CompletableFuture<?> future) future.thenAccept(done -> resolve(call, done));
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
        Answer answer = pendingAnswers.remove(call.getString("id", ""));
        if (answer != null) {
            answer.receive(call.getData().opt("value"), call.getString("error"));
        }
        call.resolve();
    }
}
