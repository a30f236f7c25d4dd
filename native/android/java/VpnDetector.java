package com.tembix.app;

import android.content.Context;
import android.net.ConnectivityManager;
import android.net.NetworkCapabilities;

class VpnDetector implements ShellChannelsPlugin.Handler {

    private final ConnectivityManager connectivity;

    VpnDetector(Context context) {
        connectivity = context.getSystemService(ConnectivityManager.class);
    }

    @Override
    public Object call(String method, Object args) {
        NetworkCapabilities network = connectivity.getNetworkCapabilities(connectivity.getActiveNetwork());
        return network != null && network.hasTransport(NetworkCapabilities.TRANSPORT_VPN);
    }
}
