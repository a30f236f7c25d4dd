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

/** The app's requests to other hosts, which let no page read their answers. */
class HttpRequests implements ShellChannelsPlugin.Handler {

    static final String CHANNEL = "com.raduvaza.request";

    private static final long LARGEST_PIECE = 65_536;
    /** A host of pictures that stays silent takes a part of all places: an order would wait for the last. */
    private static final int MOST_AT_A_HOST = 64;
    private static final int MOST = 4 * MOST_AT_A_HOST;

    private final ShellChannelsPlugin shell;
    private OkHttpClient client;
    /** Changes wait neither for lists nor for each other, also where the host has yet to answer. */
    private final Dispatcher changes = new Dispatcher();
    private final Map<String, Call> calls = new ConcurrentHashMap<>();
    private final ScheduledExecutorService clock = Executors.newSingleThreadScheduledExecutor();

    HttpRequests(ShellChannelsPlugin shell, OkHttpClient network) {
        this.shell = shell;
        changes.setMaxRequestsPerHost(MOST_AT_A_HOST);
        client = network
            .newBuilder()
            .dispatcher(newDispatcher())
            .eventListener(new Leaving())
            // The app ends what takes too long for it: the assistant may think for minutes.
            .readTimeout(4, TimeUnit.MINUTES)
            .writeTimeout(4, TimeUnit.MINUTES)
            // Else a connection that died with the phone's last network would take requests for minutes.
            .pingInterval(10, TimeUnit.SECONDS)
            .addNetworkInterceptor(BodySentOnce::leave)
            .build();
    }

    private static Dispatcher newDispatcher() {
        Dispatcher dispatcher = new Dispatcher();
        dispatcher.setMaxRequests(MOST);
        return dispatcher;
    }

    @Override
    public Object call(String method, Object args) throws JSONException {
        JSONObject said = (JSONObject) args;
        String id = said.getString("id");
        if (method.equals("open")) {
            Call call = clientFor(said).newCall(requestOf(said));
            Delivery delivery = new Delivery(id, client.dispatcher());
            calls.put(id, call);
            call.enqueue(delivery);
            if (said.getBoolean("isChange") && said.has("leavesBefore")) {
                giveUpInTime(call, delivery, said.getLong("leavesBefore"));
            }
        } else {
            cancel(id);
        }
        return null;
    }

    /** Else who waits would never hear that it has found no connection. */
    private void giveUpInTime(Call call, Delivery delivery, long time) {
        Runnable giveUp = () -> {
            if (!hasNeverLeft(call)) return;
            call.cancel();
            // Nothing ends the look-up of an address: the library would tell only after it.
            delivery.onFailure(call, new IOException("no connection in time"));
        };
        clock.schedule(giveUp, time - System.currentTimeMillis(), TimeUnit.MILLISECONDS);
    }

    private void cancel(String id) {
        Call call = calls.remove(id);
        if (call != null) call.cancel();
    }

    /** What comes next makes new ones: on a dead one an order, which has one try, would be lost. */
    void leaveConnections() {
        ConnectionPool left = client.connectionPool();
        // One with a request under way stays open, and of HTTP/2 it would take others, too. Nor may those wait for
        // the places of requests that hang.
        client = client.newBuilder().connectionPool(new ConnectionPool()).dispatcher(newDispatcher()).build();
        // A dead one may wait until the other side closes it, too.
        new Thread(left::evictAll).start();
    }

    /** Nobody hears the answers any more. */
    void close() {
        calls.keySet().forEach(this::cancel);
        clock.shutdownNow();
    }

    private OkHttpClient clientFor(JSONObject said) throws JSONException {
        OkHttpClient.Builder own = client.newBuilder().followRedirects(said.getBoolean("followsRedirects"));
        if (said.getBoolean("isChange")) own.dispatcher(changes);
        boolean isInTime = said.has("leavesBefore");
        boolean isUpload = !isInTime && said.has("body");
        if (said.getBoolean("isFresh") || isUpload) own.connectionPool(new ConnectionPool(0, 1, TimeUnit.SECONDS));
        // Photos fill a slow line: a ping would wait behind them, and be missed.
        if (isUpload) own.pingInterval(0, TimeUnit.SECONDS);
        if (isInTime) own.addNetworkInterceptor(leavingBefore(said.getLong("leavesBefore")));
        return own.build();
    }

    /**
     * An order that leaves late buys at the price of then. It is asked when there is a connection: the phone may have
     * slept since the tap.
     */
    private static Interceptor leavingBefore(long time) {
        // Nobody sets this clock, and it runs on while the phone sleeps.
        long latest = SystemClock.elapsedRealtime() + time - System.currentTimeMillis();
        return chain -> {
            // After another failure the library would try again, and be late for ever.
            if (SystemClock.elapsedRealtime() > latest) throw new ProtocolException("too late to leave");
            return chain.proceed(chain.request());
        };
    }

    private static Request requestOf(JSONObject said) throws JSONException {
        Request.Builder request = new Request.Builder().url(said.getString("address"));
        JSONObject headers = said.getJSONObject("headers");
        for (Iterator<String> names = headers.keys(); names.hasNext(); ) {
            String name = names.next();
            request.header(name, headers.getString(name));
        }
        // The other side needn't keep the connection, either.
        if (said.getBoolean("isFresh")) request.header("Connection", "close");
        String method = said.getString("method");
        boolean isQuestion = method.equals("GET") || method.equals("HEAD");
        return request.method(method, isQuestion ? null : new BodySentOnce(said.optString("body"))).build();
    }

    /** An order leaves once, also when its connection breaks before the answer. */
    private static class BodySentOnce extends RequestBody {

        private final ByteString content;
        private boolean mayLeaveAgain;
        private volatile boolean hasLeft;

        BodySentOnce(String base64) {
            content = ByteString.decodeBase64(base64);
        }

        /** What the other side has refused unread leaves once more, as from a browser: nobody has taken it. */
        static Response leave(Interceptor.Chain chain) throws IOException {
            if (!(chain.request().body() instanceof BodySentOnce body)) return chain.proceed(chain.request());
            boolean isSecondTry = body.mayLeaveAgain;
            body.mayLeaveAgain = false;
            try {
                return chain.proceed(chain.request());
            } catch (StreamResetException problem) {
                body.mayLeaveAgain = !isSecondTry && problem.errorCode == ErrorCode.REFUSED_STREAM;
                throw problem;
            }
        }

        @Override
        public boolean isOneShot() {
            return !mayLeaveAgain;
        }

        /** The app names it among the headers. */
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

    private static class Leaving extends ClosedConnections {

        @Override
        public void requestHeadersStart(Call call) {
            if (call.request().body() instanceof BodySentOnce body) body.hasLeft = true;
        }
    }

    /** For certain: of a question without a body an earlier try may have left. */
    private static boolean hasNeverLeft(Call call) {
        return call.request().body() instanceof BodySentOnce body && !body.hasLeft;
    }

    /** What comes while the app takes one piece of an answer goes along with the next. */
    private class Delivery implements Callback {

        private final String id;
        private final Dispatcher dispatcher;
        private final Buffer waiting = new Buffer();
        private boolean isAppBusy;

        Delivery(String id, Dispatcher dispatcher) {
            this.id = id;
            this.dispatcher = dispatcher;
        }

        @Override
        public void onResponse(Call call, Response response) {
            // Until a host has answered, each request to it makes a connection of its own: five are enough.
            dispatcher.setMaxRequestsPerHost(MOST_AT_A_HOST);
            try (response) {
                if (response.isRedirect()) throw new ProtocolException("redirected");
                JSObject head = new JSObject();
                head.put("status", response.code());
                head.put("type", response.header("Content-Type", ""));
                tell("begin", head, null);
                BufferedSource source = response.body().source();
                for (Buffer piece = new Buffer(); source.read(piece, LARGEST_PIECE) != -1; ) add(piece);
                end("end", new JSObject());
            } catch (IOException problem) {
                onFailure(call, problem);
            }
        }

        @Override
        public void onFailure(Call call, IOException problem) {
            JSObject reason = new JSObject();
            reason.put("content", problem.toString());
            reason.put("neverLeft", hasNeverLeft(call));
            end("fail", reason);
        }

        private synchronized void add(Buffer piece) {
            waiting.write(piece, piece.size());
            if (!isAppBusy) pass();
        }

        private synchronized void pass() {
            isAppBusy = waiting.size() > 0;
            if (!isAppBusy) return;
            JSObject data = new JSObject();
            data.put("content", waiting.readByteString().base64());
            tell("data", data, (value, error) -> pass());
        }

        private synchronized void end(String event, JSObject message) {
            pass();
            tell(event, message, null);
            calls.remove(id);
        }

        /** Of what the app has cancelled it hears nothing more. */
        private void tell(String event, JSObject message, ShellChannelsPlugin.Answer answer) {
            if (!calls.containsKey(id)) return;
            message.put("id", id);
            shell.send(CHANNEL, event, message, answer == null ? (value, error) -> {} : answer);
        }
    }
}
