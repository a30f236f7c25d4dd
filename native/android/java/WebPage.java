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

/** Web page above the app. Only pages of the origins passed to `attach` can call the app. */
class WebPage {

    interface Listener {
        void on(String event, JSObject message);
    }

    static final int NO_REQUEST = -1;

    /** User to whom the stored cookies belong. Android has one store for those of all pages. */
    private static String lastVisitor = "";

    private static final String BRIDGE = "tembixBridge";

    /** Script for the page. Reports the document to the app, and passes responses to the page's callbacks. */
    private static final String PAGE_SCRIPT =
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
    private final ThirdPartyVisit visit;
    private final PageDevices devices;
    /** Background of the exchange's own pages, which have the app's theme. Others may rely on white. */
    private final int backgroundColor;
    /** Pending calls. A reply reaches only the document that sent the call, if it is still open. */
    private final Map<Integer, JavaScriptReplyProxy> calls = new HashMap<>();
    /** Sends messages to the open document. Null if that document can't call the app. */
    private JavaScriptReplyProxy openDocument;
    /** Number of the open document. */
    private int document = 0;
    private int lastRequest = 0;
    /** Number that changes when another user signs in or out. */
    private int epoch = 0;
    private Set<String> origins = Set.of();

    WebPage(ComponentActivity activity, View app, boolean isDark, ThirdPartyVisit visit, Listener listener) {
        this.app = app;
        this.visit = visit;
        this.listener = listener;
        backgroundColor = isDark ? Color.BLACK : Color.WHITE;
        WebView.setWebContentsDebuggingEnabled(false);
        view = new WebView(app.getContext());
        devices = new PageDevices(activity, view, visit);
        view.setBackgroundColor(backgroundColor);
        view.getSettings().setJavaScriptEnabled(true);
        view.getSettings().setDomStorageEnabled(true);
        view.getSettings().setMediaPlaybackRequiresUserGesture(false);
        view.getSettings().setAllowFileAccess(false);
        view.getSettings().setAllowContentAccess(false);
        view.setWebViewClient(new Navigation());
        view.setWebChromeClient(new ChromeClient());
        view.setVisibility(View.GONE);
        ((ViewGroup) app.getParent()).addView(view, new ViewGroup.LayoutParams(0, 0));
    }

    /**
     * Allows pages of these origins to call the app. Returns false if the web view lacks one of the features: without
     * them, other pages could call the app, too.
     */
    boolean attach(Set<String> origins, int epoch) {
        this.epoch = epoch;
        if (!this.origins.isEmpty()) return true;
        if (
            !WebViewFeature.isFeatureSupported(WebViewFeature.WEB_MESSAGE_LISTENER) ||
            !WebViewFeature.isFeatureSupported(WebViewFeature.DOCUMENT_START_SCRIPT)
        ) return false;
        WebViewCompat.addWebMessageListener(view, BRIDGE, origins, (page, message, origin, isMainFrame, reply) -> {
            if (isMainFrame) handleMessage(message.getData(), origin, reply);
        });
        WebViewCompat.addDocumentStartJavaScript(view, PAGE_SCRIPT, origins);
        this.origins = origins;
        return true;
    }

    void detach() {
        if (!origins.isEmpty()) WebViewCompat.removeWebMessageListener(view, BRIDGE);
        origins = Set.of();
        calls.clear();
        openDocument = null;
    }

    private void handleMessage(String text, Uri origin, JavaScriptReplyProxy reply) {
        if (reply != openDocument) {
            beginDocument();
            openDocument = reply;
            view.setBackgroundColor(backgroundColor);
            JSObject message = new JSObject();
            message.put("url", origin.toString());
            message.put("allowed", true);
            report("navigationCompleted", message);
        }
        if (text == null || text.isEmpty()) return;
        lastRequest += 1;
        calls.put(lastRequest, reply);
        JSObject message = new JSObject();
        message.put("requestId", lastRequest);
        message.put("epoch", epoch);
        message.put("origin", origin.toString());
        message.put("message", text);
        report("message", message);
    }

    /** Starts a new epoch. Calls from earlier ones get no response any more, except `exceptRequest`. */
    void invalidate(int epoch, int exceptRequest) {
        this.epoch = epoch;
        calls.keySet().removeIf(request -> request != exceptRequest);
    }

    /** Responds to a call. Without a payload, the page's callback is not called. */
    void complete(int request, String payload) {
        JavaScriptReplyProxy reply = calls.remove(request);
        if (reply != null && !payload.isEmpty()) reply.postMessage(payload);
    }

    /** Notifies the page that a user has signed in or out. `revision` counts these changes. */
    void announce(int revision) {
        if (openDocument != null) openDocument.postMessage("{\"revision\":" + revision + "}");
    }

    /** Moves the page, in CSS pixels of the app. Without a size, the page is hidden, but continues to run. */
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

    /** Hides the page, which continues to run as if it were visible. */
    void cover(boolean isCovered) {
        view.setAlpha(isCovered ? 0 : 1);
    }

    void load(String url) {
        if (visit.visitor.isEmpty() || visit.visitor.equals(lastVisitor)) {
            view.loadUrl(url);
            return;
        }
        lastVisitor = visit.visitor;
        SiteData.delete(app.getContext(), url, /* keepsCookies */ false).thenAccept(isDeleted -> {
            // If something is left of the last visitor, the store belongs to both. Try again with the next page.
            if (!isDeleted) lastVisitor = "";
            view.loadUrl(url);
        });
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

    private void beginDocument() {
        document += 1;
        openDocument = null;
        report("navigationStarted", new JSObject());
    }

    private void endVisit(Uri url) {
        JSObject message = new JSObject();
        message.put("url", url.toString());
        report("ended", message);
    }

    private void report(String event, JSObject message) {
        message.put("document", document);
        listener.on(event, message);
    }

    private class Navigation extends WebViewClient {

        /** Ignores links that open other apps. */
        @Override
        public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
            if (request.isForMainFrame() && visit.endsAt(request.getUrl())) {
                endVisit(request.getUrl());
                return true;
            }
            String scheme = String.valueOf(request.getUrl().getScheme());
            return !scheme.equalsIgnoreCase("https") && !scheme.equalsIgnoreCase("http");
        }

        /** Reports a new document. The exchange's own pages report themselves (`PAGE_SCRIPT`), possibly before this. */
        @Override
        public void onPageStarted(WebView view, String url, Bitmap icon) {
            Uri uri = Uri.parse(url);
            // Android doesn't call `shouldOverrideUrlLoading` for submitted forms.
            if (visit.endsAt(uri)) {
                view.stopLoading();
                endVisit(uri);
                return;
            }
            if (origins.contains(uri.getScheme() + "://" + uri.getAuthority())) return;
            beginDocument();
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
            report("navigationFailed", message);
        }
    }

    private class ChromeClient extends WebChromeClient {

        @Override
        public void onPermissionRequest(PermissionRequest request) {
            devices.handleRequest(request);
        }

        @Override
        public boolean onShowFileChooser(WebView view, ValueCallback<Uri[]> callback, FileChooserParams options) {
            devices.chooseFiles(callback, options);
            return true;
        }

        @Override
        public void onProgressChanged(WebView view, int progress) {
            JSObject message = new JSObject();
            message.put("progress", progress);
            report("progressChanged", message);
        }

        @Override
        public void onReceivedTitle(WebView view, String title) {
            JSObject message = new JSObject();
            message.put("title", title);
            report("titleChanged", message);
        }
    }
}
