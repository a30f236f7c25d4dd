package com.tembix.app;

import java.net.Inet6Address;
import java.net.InetAddress;
import java.net.UnknownHostException;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.List;
import okhttp3.Dns;

/**
 * Some networks know a host's IPv6 addresses, but no way there. A browser soon tries the others as well; the
 * library waits for ten seconds at each, which is longer than a look for a working domain may take.
 */
class SureAddressesFirst implements Dns {

    @Override
    public List<InetAddress> lookup(String host) throws UnknownHostException {
        try {
            List<InetAddress> addresses = new ArrayList<>(SYSTEM.lookup(host));
            addresses.sort(Comparator.comparing(Inet6Address.class::isInstance));
            return addresses;
        } catch (SecurityException refusal) {
            // Some phones refuse an app the network. The library knows this one kind of failure only; others end the app.
            throw new UnknownHostException(host + ": " + refusal.getMessage());
        }
    }
}
