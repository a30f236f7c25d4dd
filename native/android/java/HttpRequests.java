package com.tembix.app;

import android.os.SystemClock;
import com.getcapacitor.JSObject;
import java.io.IOException;
import java.net.ProtocolException;
import java.util.Iterator;
import java.util.Map;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.Executors;
import java.util.concurrent.ScheduledExecutorService;
import java.util.concurrent.TimeUnit;
import okhttp3.Call;
import okhttp3.Callback;
import okhttp3.ConnectionPool;
import okhttp3.Dispatcher;
import okhttp3.Interceptor;
import okhttp3.MediaType;
import okhttp3.OkHttpClient;
import okhttp3.Request;
import okhttp3.RequestBody;
import okhttp3.Response;
import okhttp3.internal.http2.ErrorCode;
import okhttp3.internal.http2.StreamResetException;
import okio.Buffer;
import okio.BufferedSink;
import okio.BufferedSource;
import okio.ByteString;
import org.json.JSONException;
import org.json.JSONObject;

/** Sends requests to other hosts. A web page couldn't read their responses (CORS). */
class HttpRequests implements ShellChannelsPlugin.Handler {

    static final String CHANNEL = "com.raduvaza.request";

    private static final long MAX_PIECE_BYTES = 65_536;
    /** Lower than `MAX_REQUESTS`, so that a picture server that doesn't respond can't block other requests. */
    private static final int MAX_REQUESTS_PER_HOST = 64;
    private static final int MAX_REQUESTS = 4 * MAX_REQUESTS_PER_HOST;

    private final ShellChannelsPlugin shell;
    private OkHttpClient client;
    /**
     * Sends orders and other actions, which must not wait for requests that load data. They don't wait for each other
     * either, even before the host's first response.
     */
    private final Dispatcher actionDispatcher = new Dispatcher();
    private final Map<String, Call> calls = new ConcurrentHashMap<>();
    private final ScheduledExecutorService clock = Executors.newSingleThreadScheduledExecutor();

    HttpRequests(ShellChannelsPlugin shell, OkHttpClient network) {
        this.shell = shell;
        actionDispatcher.setMaxRequestsPerHost(MAX_REQUESTS_PER_HOST);
        client = network
            .newBuilder()
            .dispatcher(newDispatcher())
            .eventListener(new SendListener())
            // Long, because the assistant may think for minutes. The app cancels other requests earlier.
            .readTimeout(4, TimeUnit.MINUTES)
            .writeTimeout(4, TimeUnit.MINUTES)
            // Without pings, a connection that died with the previous network would be used for minutes.
            .pingInterval(10, TimeUnit.SECONDS)
            .addNetworkInterceptor(BodySentOnce::resendIfRefused)
            .build();
    }

    private static Dispatcher newDispatcher() {
        Dispatcher dispatcher = new Dispatcher();
        dispatcher.setMaxRequests(MAX_REQUESTS);
        return dispatcher;
    }

    @Override
    public Object call(String method, Object args) throws JSONException {
        JSONObject options = (JSONObject) args;
        String id = options.getString("id");
        if (method.equals("open")) {
            Call call = clientFor(options).newCall(requestOf(options));
            Delivery delivery = new Delivery(id, client.dispatcher());
            calls.put(id, call);
            call.enqueue(delivery);
            if (options.getBoolean("isChange") && options.has("sendBefore")) {
                failUnlessSentBefore(call, delivery, options.getLong("sendBefore"));
            }
        } else {
            cancel(id);
        }
        return null;
    }

    /** Fails the request if it hasn't been sent by `time`, so that the app learns that there was no connection. */
    private void failUnlessSentBefore(Call call, Delivery delivery, long time) {
        Runnable failUnsent = () -> {
            if (!wasNeverSent(call)) return;
            call.cancel();
            // OkHttp would report the failure only after the DNS lookup, which can't be cancelled.
            delivery.onFailure(call, new IOException("not sent: no connection in time"));
        };
        clock.schedule(failUnsent, time - System.currentTimeMillis(), TimeUnit.MILLISECONDS);
    }

    private void cancel(String id) {
        Call call = calls.remove(id);
        if (call != null) call.cancel();
    }

    /** Makes later requests open new connections. An order is sent only once, and would be lost on a dead one. */
    void replaceConnections() {
        ConnectionPool oldPool = client.connectionPool();
        // `evictAll` keeps connections with pending requests open, and HTTP/2 would use them again. The new dispatcher
        // doesn't count requests that hang.
        client = client.newBuilder().connectionPool(new ConnectionPool()).dispatcher(newDispatcher()).build();
        // Closing a dead connection can block until the server closes it, too.
        new Thread(oldPool::evictAll).start();
    }

    /** Called when the app is closed and can't receive responses any more. */
    void close() {
        calls.keySet().forEach(this::cancel);
        clock.shutdownNow();
    }

    private OkHttpClient clientFor(JSONObject options) throws JSONException {
        OkHttpClient.Builder builder = client.newBuilder().followRedirects(options.getBoolean("followsRedirects"));
        if (options.getBoolean("isChange")) builder.dispatcher(actionDispatcher);
        boolean hasDeadline = options.has("sendBefore");
        boolean isUpload = !hasDeadline && options.has("body");
        if (options.getBoolean("needsNewConnection") || isUpload) builder.connectionPool(new ConnectionPool(0, 1, TimeUnit.SECONDS));
        // On a slow connection, a ping would wait behind the photo and time out.
        if (isUpload) builder.pingInterval(0, TimeUnit.SECONDS);
        if (hasDeadline) builder.addNetworkInterceptor(refuseAfter(options.getLong("sendBefore")));
        return builder.build();
    }

    /**
     * Fails requests that would be sent after `time`, because a late order is filled at another price. Runs once there
     * is a connection: the phone may have slept since the tap.
     */
    private static Interceptor refuseAfter(long time) {
        // This clock can't be set, and continues while the phone sleeps.
        long deadline = SystemClock.elapsedRealtime() + time - System.currentTimeMillis();
        return chain -> {
            // After any other exception, OkHttp would try again and again.
            if (SystemClock.elapsedRealtime() > deadline) throw new ProtocolException("not sent: connected too late");
            return chain.proceed(chain.request());
        };
    }

    private static Request requestOf(JSONObject options) throws JSONException {
        Request.Builder request = new Request.Builder().url(options.getString("url"));
        JSONObject headers = options.getJSONObject("headers");
        for (Iterator<String> names = headers.keys(); names.hasNext(); ) {
            String name = names.next();
            request.header(name, headers.getString(name));
        }
        // The server needn't keep the connection either.
        if (options.getBoolean("needsNewConnection")) request.header("Connection", "close");
        String method = options.getString("method");
        boolean hasNoBody = method.equals("GET") || method.equals("HEAD");
        return request.method(method, hasNoBody ? null : new BodySentOnce(options.optString("body"))).build();
    }

    /**
     * Body that is sent only once, even if the connection breaks before the response. Otherwise an order could be
     * placed twice.
     */
    private static class BodySentOnce extends RequestBody {

        private final ByteString content;
        private boolean canBeSentAgain;
        private volatile boolean wasSent;

        BodySentOnce(String base64) {
            content = ByteString.decodeBase64(base64);
        }

        /** Sends the body a second time if the server has refused the request unread, as browsers do. */
        static Response resendIfRefused(Interceptor.Chain chain) throws IOException {
            if (!(chain.request().body() instanceof BodySentOnce body)) return chain.proceed(chain.request());
            boolean isSecondTry = body.canBeSentAgain;
            body.canBeSentAgain = false;
            try {
                return chain.proceed(chain.request());
            } catch (StreamResetException problem) {
                body.canBeSentAgain = !isSecondTry && problem.errorCode == ErrorCode.REFUSED_STREAM;
                throw problem;
            }
        }

        @Override
        public boolean isOneShot() {
            return !canBeSentAgain;
        }

        /** The app sends the content type as a header. */
        @Override
        public MediaType contentType() {
            return null;
        }

        @Override
        public long contentLength() {
            return content.size();
        }

        @Override
        public void writeTo(BufferedSink sink) throws IOException {
            sink.write(content);
        }
    }

    private static class SendListener extends ClosedConnectionDetector {

        @Override
        public void requestHeadersStart(Call call) {
            if (call.request().body() instanceof BodySentOnce body) body.wasSent = true;
        }
    }

    /**
     * Returns whether the request was certainly not sent. Always false without a body, because OkHttp may have sent an
     * earlier attempt.
     */
    private static boolean wasNeverSent(Call call) {
        return call.request().body() instanceof BodySentOnce body && !body.wasSent;
    }

    /** Passes the response to the app in pieces. While the app handles one, data for the next is collected. */
    private class Delivery implements Callback {

        private final String id;
        private final Dispatcher dispatcher;
        private final Buffer unsentData = new Buffer();
        private boolean isAppBusy;

        Delivery(String id, Dispatcher dispatcher) {
            this.id = id;
            this.dispatcher = dispatcher;
        }

        @Override
        public void onResponse(Call call, Response response) {
            // Until the first response, each request opens its own connection, so OkHttp's limit of five applies.
            dispatcher.setMaxRequestsPerHost(MAX_REQUESTS_PER_HOST);
            try (response) {
                if (response.isRedirect()) throw new ProtocolException("redirected");
                JSObject head = new JSObject();
                head.put("status", response.code());
                head.put("type", response.header("Content-Type", ""));
                report("begin", head, null);
                BufferedSource source = response.body().source();
                for (Buffer piece = new Buffer(); source.read(piece, MAX_PIECE_BYTES) != -1; ) add(piece);
                end("end", new JSObject());
            } catch (IOException problem) {
                onFailure(call, problem);
            }
        }

        @Override
        public void onFailure(Call call, IOException problem) {
            JSObject reason = new JSObject();
            reason.put("content", problem.toString());
            reason.put("wasNeverSent", wasNeverSent(call));
            end("fail", reason);
        }

        private synchronized void add(Buffer piece) {
            unsentData.write(piece, piece.size());
            if (!isAppBusy) passNextPiece();
        }

        private synchronized void passNextPiece() {
            isAppBusy = unsentData.size() > 0;
            if (!isAppBusy) return;
            JSObject data = new JSObject();
            data.put("content", unsentData.readByteString().base64());
            report("data", data, (value, error) -> passNextPiece());
        }

        private synchronized void end(String event, JSObject message) {
            passNextPiece();
            report(event, message, null);
            calls.remove(id);
        }

        /** Reports nothing about cancelled requests. */
        private void report(String event, JSObject message, ShellChannelsPlugin.Answer answer) {
            if (!calls.containsKey(id)) return;
            message.put("id", id);
            shell.send(CHANNEL, event, message, answer == null ? (value, error) -> {} : answer);
        }
    }
}
