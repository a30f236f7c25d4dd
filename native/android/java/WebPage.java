package com.tembix.app;

import android.graphics.Bitmap;
import android.graphics.Color;
import android.net.Uri;
import android.view.View;
import android.view.ViewGroup;
import android.webkit.PermissionRequest;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient;
import android.webkit.WebResourceError;
import android.webkit.WebResourceRequest;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import androidx.activity.ComponentActivity;
import androidx.webkit.JavaScriptReplyProxy;
import androidx.webkit.WebViewCompat;
import androidx.webkit.WebViewFeature;
import com.getcapacitor.JSObject;
import java.util.HashMap;
import java.util.Map;
import java.util.Set;

/** One page over the app. Pages of the given origins can ask the app for things; others see no way to. */
class WebPage {

    interface Listener {
        void on(String event, JSObject message);
    }

    static final int NO_REQUEST = -1;

    /** Whose cookies there are: a phone has one place for those of all pages. */
    private static String lastVisitor = "";

    private static final String BRIDGE = "tembixBridge";

    /** The page's half: it reports the document, and hands each answer to the function that waits for it. */
    private static final String PAGE_HALF =
        "if (window === window.top && window.tembixBridge) {" +
        "  tembixBridge.onmessage = ({ data }) => {" +
        "    const { callback, value, revision } = JSON.parse(data);" +
        "    if (callback) window[callback]?.(value);" +
        "    else window.dispatchEvent(new CustomEvent('tembix:native-auth-changed', { detail: { revision } }));" +
        "  };" +
        "  tembixBridge.postMessage('');" +
        "}";

    private final View app;
    private final WebView view;
    private final Listener listener;
    private final Visit visit;
    private final PageDevices devices;
    /** Behind own pages, which have the app's look. Others may count on a white one. */
    private final int ground;
    /** Each answers one document only, and nobody once that has gone. */
    private final Map<Integer, JavaScriptReplyProxy> calls = new HashMap<>();
    private JavaScriptReplyProxy shown;
    private int document = 0;
    private int lastRequest = 0;
    private int epoch = 0;
    private Set<String> origins = Set.of();

    WebPage(ComponentActivity activity, View app, boolean isDark, Visit visit, Listener listener) {
        this.app = app;
        this.visit = visit;
        this.listener = listener;
        ground = isDark ? Color.BLACK : Color.WHITE;
        WebView.setWebContentsDebuggingEnabled(false);
        view = new WebView(app.getContext());
        devices = new PageDevices(activity, view, visit);
        view.setBackgroundColor(ground);
        view.getSettings().setJavaScriptEnabled(true);
        view.getSettings().setDomStorageEnabled(true);
        view.getSettings().setMediaPlaybackRequiresUserGesture(false);
        view.getSettings().setAllowFileAccess(false);
        view.getSettings().setAllowContentAccess(false);
        view.setWebViewClient(new Navigation());
        view.setWebChromeClient(new Surroundings());
        view.setVisibility(View.GONE);
        ((ViewGroup) app.getParent()).addView(view, new ViewGroup.LayoutParams(0, 0));
    }

    /** Only with both features the web view itself tells who asks, and keeps the rest out. */
    boolean attach(Set<String> origins, int epoch) {
        this.epoch = epoch;
        if (!this.origins.isEmpty()) return true;
        if (
            !WebViewFeature.isFeatureSupported(WebViewFeature.WEB_MESSAGE_LISTENER) ||
            !WebViewFeature.isFeatureSupported(WebViewFeature.DOCUMENT_START_SCRIPT)
        ) return false;
        WebViewCompat.addWebMessageListener(view, BRIDGE, origins, (page, message, origin, isMainFrame, reply) -> {
            if (isMainFrame) hear(message.getData(), origin, reply);
        });
        WebViewCompat.addDocumentStartJavaScript(view, PAGE_HALF, origins);
        this.origins = origins;
        return true;
    }

    void detach() {
        if (!origins.isEmpty()) WebViewCompat.removeWebMessageListener(view, BRIDGE);
        origins = Set.of();
        calls.clear();
        shown = null;
    }

    private void hear(String text, Uri origin, JavaScriptReplyProxy reply) {
        if (reply != shown) {
            begin();
            shown = reply;
            view.setBackgroundColor(ground);
            JSObject message = new JSObject();
            message.put("url", origin.toString());
            message.put("allowed", true);
            tell("navigationCompleted", message);
        }
        if (text == null || text.isEmpty()) return;
        lastRequest += 1;
        calls.put(lastRequest, reply);
        JSObject message = new JSObject();
        message.put("requestId", lastRequest);
        message.put("epoch", epoch);
        message.put("origin", origin.toString());
        message.put("message", text);
        tell("message", message);
    }

    void invalidate(int epoch, int exceptRequest) {
        this.epoch = epoch;
        calls.keySet().removeIf(request -> request != exceptRequest);
    }

    void complete(int request, String payload) {
        JavaScriptReplyProxy reply = calls.remove(request);
        if (reply != null && !payload.isEmpty()) reply.postMessage(payload);
    }

    void announce(int revision) {
        if (shown != null) shown.postMessage("{\"revision\":" + revision + "}");
    }

    /** In the app's own pixels; without a size it isn't shown, but goes on. */
    void place(double x, double y, double width, double height) {
        float scale = app.getResources().getDisplayMetrics().density;
        view.setVisibility(width > 0 && height > 0 ? View.VISIBLE : View.GONE);
        if (view.getVisibility() == View.GONE) return;
        ViewGroup.LayoutParams size = view.getLayoutParams();
        size.width = (int) Math.round(width * scale);
        size.height = (int) Math.round(height * scale);
        view.setLayoutParams(size);
        view.setX(app.getX() + (float) x * scale);
        view.setY(app.getY() + (float) y * scale);
    }

    /** Nobody sees it, but it goes on as if it were seen. */
    void cover(boolean isCovered) {
        view.setAlpha(isCovered ? 0 : 1);
    }

    void load(String url) {
        if (visit.visitor.isEmpty() || visit.visitor.equals(lastVisitor)) {
            view.loadUrl(url);
            return;
        }
        lastVisitor = visit.visitor;
        SiteData.forget(app.getContext(), url, false).thenRun(() -> view.loadUrl(url));
    }

    void reload() {
        view.reload();
    }

    boolean goBack() {
        boolean canGoBack = view.canGoBack();
        if (canGoBack) view.goBack();
        return canGoBack;
    }

    void close() {
        devices.close();
        ((ViewGroup) view.getParent()).removeView(view);
        view.destroy();
    }

    private void begin() {
        document += 1;
        shown = null;
        tell("navigationStarted", new JSObject());
    }

    private void end(Uri address) {
        JSObject message = new JSObject();
        message.put("url", address.toString());
        tell("ended", message);
    }

    private void tell(String event, JSObject message) {
        message.put("document", document);
        listener.on(event, message);
    }

    private class Navigation extends WebViewClient {

        /** Links to other apps do nothing here. */
        @Override
        public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
            if (request.isForMainFrame() && visit.endsAt(request.getUrl())) {
                end(request.getUrl());
                return true;
            }
            String scheme = String.valueOf(request.getUrl().getScheme());
            return !scheme.equalsIgnoreCase("https") && !scheme.equalsIgnoreCase("http");
        }

        /** An own page reports itself, perhaps before this. */
        @Override
        public void onPageStarted(WebView view, String url, Bitmap icon) {
            Uri address = Uri.parse(url);
            // A form that was sent leads here without a question before.
            if (visit.endsAt(address)) {
                view.stopLoading();
                end(address);
                return;
            }
            if (origins.contains(address.getScheme() + "://" + address.getAuthority())) return;
            begin();
            view.setBackgroundColor(Color.WHITE);
        }

        @Override
        public void onPageFinished(WebView view, String url) {
            if (visit.trusts(url)) view.evaluateJavascript(visit.script, null);
        }

        @Override
        public void onReceivedError(WebView view, WebResourceRequest request, WebResourceError error) {
            if (!request.isForMainFrame()) return;
            JSObject message = new JSObject();
            message.put("code", error.getErrorCode());
            message.put("description", String.valueOf(error.getDescription()));
            tell("navigationFailed", message);
        }
    }

    private class Surroundings extends WebChromeClient {

        @Override
        public void onPermissionRequest(PermissionRequest request) {
            devices.ask(request);
        }

        @Override
        public boolean onShowFileChooser(WebView view, ValueCallback<Uri[]> callback, FileChooserParams wanted) {
            devices.chooseFiles(callback, wanted);
            return true;
        }

        @Override
        public void onProgressChanged(WebView view, int progress) {
            JSObject message = new JSObject();
            message.put("progress", progress);
            tell("progressChanged", message);
        }

        @Override
        public void onReceivedTitle(WebView view, String title) {
            JSObject message = new JSObject();
            message.put("title", title);
            tell("titleChanged", message);
        }
    }
}
