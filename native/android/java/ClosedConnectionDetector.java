package com.tembix.app;

import java.io.IOException;
import java.net.Socket;
import java.net.SocketTimeoutException;
import java.util.Collections;
import java.util.Set;
import java.util.WeakHashMap;
import okhttp3.Call;
import okhttp3.Connection;
import okhttp3.EventListener;
import okhttp3.Protocol;

/**
 * Closes pooled connections that the server has closed. An order is sent only once, and would be lost on one of them.
 * OkHttp checks only those that were idle for ten seconds.
 */
class ClosedConnectionDetector extends EventListener {

    private final Set<Connection> usedConnections = Collections.synchronizedSet(Collections.newSetFromMap(new WeakHashMap<>()));

    /** OkHttp calls this before it uses a connection, and opens a new one if it is closed here. */
    @Override
    public void connectionAcquired(Call call, Connection connection) {
        boolean isNew = usedConnections.add(connection);
        Socket socket = connection.socket();
        try {
            // On closing, discard unsent data. Otherwise the phone would try to send an order for another minute.
            if (isNew) socket.setSoLinger(true, 0);
            // OkHttp itself notices when an HTTP/2 connection is closed.
            else if (connection.protocol() != Protocol.HTTP_2 && !isOpen(socket)) socket.close();
        } catch (IOException problem) {
            // A broken connection fails when the request is sent.
        }
    }

    /** No request is pending, so a read on an open connection times out. */
    private static boolean isOpen(Socket socket) throws IOException {
        int previousTimeout = socket.getSoTimeout();
        socket.setSoTimeout(1);
        try {
            socket.getInputStream().read();
            return false;
        } catch (SocketTimeoutException silence) {
            return true;
        } catch (IOException broken) {
            return false;
        } finally {
            socket.setSoTimeout(previousTimeout);
        }
    }
}
