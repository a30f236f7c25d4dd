package com.tembix.app;

import android.net.Uri;
import org.json.JSONObject;

/** Settings for another provider's page. Empty for the exchange's own pages. */
class ThirdPartyVisit {

    /**
     * User to whom the cookies belong. Other users don't get them, and they don't survive a restart of the app. Empty
     * if this doesn't matter.
     */
    final String visitor;
    /** Script that runs in each page of the trusted host. */
    final String script;
    private final Uri end;
    private final String trustedHost;

    ThirdPartyVisit(JSONObject options) {
        JSONObject visit = options == null ? new JSONObject() : options;
        visitor = visit.optString("visitor");
        script = visit.optString("script");
        end = Uri.parse(visit.optString("endsAt"));
        trustedHost = visit.optString("deviceHost");
    }

    /** Returns whether the URL ends the visit. Compares only host and path. */
    boolean endsAt(Uri url) {
        String host = end.getHost();
        String path = end.getPath();
        return host != null && path != null && host.equalsIgnoreCase(url.getHost()) && path.equalsIgnoreCase(url.getPath());
    }

    /** Returns whether a page may use the camera, the microphone and files. */
    boolean trusts(String url) {
        Uri uri = Uri.parse(String.valueOf(url));
        return !trustedHost.isEmpty() && "https".equals(uri.getScheme()) && trustedHost.equalsIgnoreCase(uri.getHost());
    }
}
