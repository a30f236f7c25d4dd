package com.tembix.app;

import android.net.Uri;
import org.json.JSONObject;

/** What the app says of a page that isn't the exchange's own. Of an own one it says nothing. */
class Visit {

    /** Nobody else gets his cookies there, and they go with the app. Empty where it doesn't matter. */
    final String visitor;
    /** Runs in each page of the trusted host. */
    final String script;
    private final Uri end;
    private final String trustedHost;

    Visit(JSONObject said) {
        JSONObject visit = said == null ? new JSONObject() : said;
        visitor = visit.optString("visitor");
        script = visit.optString("script");
        end = Uri.parse(visit.optString("endsAt"));
        trustedHost = visit.optString("deviceHost");
    }

    /** Whatever has the host and the path of the end, with anything behind them. */
    boolean endsAt(Uri address) {
        String host = end.getHost();
        String path = end.getPath();
        return host != null && path != null && host.equalsIgnoreCase(address.getHost()) && path.equalsIgnoreCase(address.getPath());
    }

    /** Its pages may use the camera, the microphone and files; no others may. */
    boolean trusts(String address) {
        Uri uri = Uri.parse(String.valueOf(address));
        return !trustedHost.isEmpty() && "https".equals(uri.getScheme()) && trustedHost.equalsIgnoreCase(uri.getHost());
    }
}
