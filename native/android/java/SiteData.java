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

/** Deletes what the pages of a site have stored on the phone, but not the app's own settings in the same store. */
class SiteData {

    private static final long PATIENCE = 3_000;

    /**
     * Must run on the UI thread. Always completes there, with whether everything was deleted. Deletes the cookies of
     * all sites or none, as Android doesn't tell which site has set a cookie.
     */
    static CompletableFuture<Boolean> forget(Context context, String address, boolean keepsCookies) {
        CompletableFuture<Boolean> isGone = new CompletableFuture<>();
        Uri uri = Uri.parse(address);
        String site = uri.getScheme() + "://" + uri.getAuthority();
        WebStorage.getInstance().deleteOrigin(site);
        // Only a page of the same site can delete the rest, so open an empty one.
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
            // Only start the timeout now. Otherwise the next user could get the previous user's cookies.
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
