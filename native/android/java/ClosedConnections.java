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
 * Notices that the other side has closed a kept connection, before anything is sent over it: an order, which has
 * one try, would be lost. The library itself looks only at those that have rested for ten seconds.
 */
class ClosedConnections extends EventListener {

    private final Set<Connection> known = Collections.synchronizedSet(Collections.newSetFromMap(new WeakHashMap<>()));

    /** What is closed here the library doesn't take. */
    @Override
    public void connectionAcquired(Call call, Connection connection) {
        boolean isNew = known.add(connection);
        Socket socket = connection.socket();
        try {
            // What has found no way out when it is closed never leaves: the phone would go on trying for a minute.
            if (isNew) socket.setSoLinger(true, 0);
            // To those of HTTP/2 the library listens all the time.
            else if (connection.protocol() != Protocol.HTTP_2 && !isOpen(socket)) socket.close();
        } catch (IOException problem) {
            // It will show when something is sent.
        }
    }

    /** Nothing has been asked yet, so an open one is silent. */
    private static boolean isOpen(Socket socket) throws IOException {
        int patience = socket.getSoTimeout();
        socket.setSoTimeout(1);
        try {
            socket.getInputStream().read();
            return false;
        } catch (SocketTimeoutException silence) {
            return true;
        } catch (IOException broken) {
            return false;
        } finally {
            socket.setSoTimeout(patience);
        }
    }
}
