package com.tembix.app;

import com.getcapacitor.JSObject;
import java.util.Iterator;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.TimeUnit;
import okhttp3.ConnectionPool;
import okhttp3.OkHttpClient;
import okhttp3.Request;
import okhttp3.Response;
import okhttp3.WebSocket;
import okhttp3.WebSocketListener;
import okio.ByteString;
import org.json.JSONException;
import org.json.JSONObject;

/** WebSockets that send headers with the handshake. Those of a web page can't. */
class StreamSockets implements ShellChannelsPlugin.Handler {

    static final String CHANNEL = "com.raduvaza.stream_socket";

    private static final int NORMAL_CLOSURE = 1000;
    private static final int CONNECTION_LOST = 1006;

    private final ShellChannelsPlugin shell;
    private final OkHttpClient client;
    private final Map<String, WebSocket> sockets = new ConcurrentHashMap<>();

    StreamSockets(ShellChannelsPlugin shell, OkHttpClient network) {
        this.shell = shell;
        // Without a pool: the connection of a refused handshake may be dead by the next attempt.
        client = network.newBuilder().connectionPool(new ConnectionPool(0, 1, TimeUnit.SECONDS)).build();
    }

    @Override
    public Object call(String method, Object args) throws JSONException {
        JSONObject call = (JSONObject) args;
        String id = call.getString("id");
        if (method.equals("open")) {
            sockets.put(id, client.newWebSocket(handshake(call), new Listener(id)));
        } else if (method.equals("send")) {
            WebSocket socket = sockets.get(id);
            if (socket != null) socket.send(call.getString("text"));
        } else {
            WebSocket socket = sockets.remove(id);
            if (socket != null) socket.close(NORMAL_CLOSURE, null);
        }
        return null;
    }

    /** Called when the app is closed and can't receive events any more. */
    void close() {
        for (WebSocket socket : sockets.values()) socket.cancel();
        sockets.clear();
    }

    private static Request handshake(JSONObject call) throws JSONException {
        Request.Builder request = new Request.Builder().url(call.getString("url"));
        JSONObject headers = call.getJSONObject("headers");
        for (Iterator<String> names = headers.keys(); names.hasNext(); ) {
            String name = names.next();
            request.header(name, headers.getString(name));
        }
        return request.build();
    }

    private class Listener extends WebSocketListener {

        private final String id;

        Listener(String id) {
            this.id = id;
        }

        @Override
        public void onOpen(WebSocket socket, Response response) {
            report("open", "", 0);
        }

        @Override
        public void onMessage(WebSocket socket, String text) {
            report("text", text, 0);
        }

        @Override
        public void onMessage(WebSocket socket, ByteString bytes) {
            report("data", bytes.base64(), 0);
        }

        @Override
        public void onClosing(WebSocket socket, int code, String reason) {
            socket.close(NORMAL_CLOSURE, null);
            end(code, reason);
        }

        @Override
        public void onFailure(WebSocket socket, Throwable problem, Response response) {
            end(CONNECTION_LOST, problem.getClass().getSimpleName());
        }

        private void end(int code, String reason) {
            sockets.remove(id);
            report("close", reason, code);
        }

        private void report(String event, String content, int code) {
            JSObject message = new JSObject();
            message.put("id", id);
            message.put("content", content);
            message.put("code", code);
            shell.send(CHANNEL, event, message, (value, error) -> {});
        }
    }
}
