package com.tembix.app;

import android.content.Context;
import android.net.Uri;
import android.os.Handler;
import android.os.Looper;
import android.webkit.CookieManager;
import android.webkit.WebStorage;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import java.util.concurrent.CompletableFuture;

/** What the pages of a site keep on the phone. The app's own settings lie in the same store, and have to stay. */
class SiteData {

    private static final long PATIENCE = 3_000;

    /**
     * Begins on the activity's own thread, and ends there in any case, with whether nothing is left. Of cookies
     * nobody says for which site they were set: all go, or none.
     */
    static CompletableFuture<Boolean> forget(Context context, String address, boolean keepsCookies) {
        CompletableFuture<Boolean> isGone = new CompletableFuture<>();
        Uri uri = Uri.parse(address);
        String site = uri.getScheme() + "://" + uri.getAuthority();
        WebStorage.getInstance().deleteOrigin(site);
        // The rest only a page of the site itself gets at: an empty one.
        WebView page = new WebView(context);
        isGone.thenRun(page::destroy);
        page.getSettings().setJavaScriptEnabled(true);
        page.getSettings().setDomStorageEnabled(true);
        page.setWebViewClient(new WebViewClient() {
            @Override
            public void onPageFinished(WebView view, String url) {
                String script = "localStorage.clear(); localStorage.length";
                view.evaluateJavascript(script, left -> isGone.complete("0".equals(left)));
            }
        });
        Runnable empty = () -> {
            // Not sooner: the next one at a site would come in with the last one's cookies.
            new Handler(Looper.getMainLooper()).postDelayed(() -> isGone.complete(false), PATIENCE);
            page.loadDataWithBaseURL(site, "<p>", "text/html", null, null);
        };
        if (keepsCookies) {
            empty.run();
            return isGone;
        }
        page.clearCache(true);
        CookieManager cookies = CookieManager.getInstance();
        cookies.removeAllCookies(isDone -> {
            cookies.flush();
            empty.run();
        });
        return isGone;
    }
}
