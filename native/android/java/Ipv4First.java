package com.tembix.app;

import java.net.Inet6Address;
import java.net.InetAddress;
import java.net.UnknownHostException;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.List;
import okhttp3.Dns;

/**
 * Sorts IPv4 addresses first, because some networks can't reach the IPv6 addresses that they return. OkHttp waits ten
 * seconds for each address, longer than the search for a working domain may take. Browsers soon try the next one.
 */
class Ipv4First implements Dns {

    @Override
    public List<InetAddress> lookup(String host) throws UnknownHostException {
        try {
            List<InetAddress> addresses = new ArrayList<>(SYSTEM.lookup(host));
            addresses.sort(Comparator.comparing(Inet6Address.class::isInstance));
            return addresses;
        } catch (SecurityException refusal) {
            // Some phones deny apps the network. Any exception other than this one would crash the app.
            throw new UnknownHostException(host + ": " + refusal.getMessage());
        }
    }
}
