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

    private static final long TIMEOUT_MS = 3_000;

    /**
     * Deletes the data of the site to which a URL belongs. Deletes the cookies of all sites or none, as Android doesn't
     * tell which site has set a cookie. Must run on the UI thread. The result always completes there, with whether
     * everything was deleted.
     */
    static CompletableFuture<Boolean> delete(Context context, String url, boolean keepsCookies) {
        CompletableFuture<Boolean> isDeleted = new CompletableFuture<>();
        Uri uri = Uri.parse(url);
        String site = uri.getScheme() + "://" + uri.getAuthority();
        WebStorage.getInstance().deleteOrigin(site);
        // Only a page of the same site can delete the rest, so open an empty one.
        WebView page = new WebView(context);
        isDeleted.thenRun(page::destroy);
        page.getSettings().setJavaScriptEnabled(true);
        page.getSettings().setDomStorageEnabled(true);
        page.setWebViewClient(new WebViewClient() {
            @Override
            public void onPageFinished(WebView view, String pageUrl) {
                String script = "localStorage.clear(); localStorage.length";
                view.evaluateJavascript(script, remaining -> isDeleted.complete("0".equals(remaining)));
            }
        });
        Runnable clearStorage = () -> {
            // Only start the timeout now. Otherwise the next user could get the previous user's cookies.
            new Handler(Looper.getMainLooper()).postDelayed(() -> isDeleted.complete(false), TIMEOUT_MS);
            page.loadDataWithBaseURL(site, "<p>", "text/html", null, null);
        };
        if (keepsCookies) {
            clearStorage.run();
            return isDeleted;
        }
        page.clearCache(true);
        CookieManager cookies = CookieManager.getInstance();
        cookies.removeAllCookies(isDone -> {
            cookies.flush();
            clearStorage.run();
        });
        return isDeleted;
    }
}
