package com.tembix.app;

import android.annotation.SuppressLint;
import android.content.Context;
import android.content.SharedPreferences;
import android.content.res.Resources;
import android.graphics.Color;
import android.graphics.PixelFormat;
import android.os.Handler;
import android.os.Looper;
import android.util.DisplayMetrics;
import android.view.Gravity;
import android.view.MotionEvent;
import android.view.View;
import android.view.ViewConfiguration;
import android.view.WindowManager;
import android.webkit.JavascriptInterface;
import android.webkit.WebResourceRequest;
import android.webkit.WebResourceResponse;
import android.webkit.WebView;
import android.webkit.WebViewClient;
import androidx.webkit.WebViewAssetLoader;
import java.util.ArrayList;
import java.util.List;
import org.json.JSONException;
import org.json.JSONObject;
import org.json.JSONTokener;

/** Displays `window.html` above all apps. The user can drag it, but not off the screen. */
class FloatingPage implements View.OnTouchListener {

    interface Listener {
        void on(String method, Object args);
    }

    private static final String PAGE_URL = "https://" + WebViewAssetLoader.DEFAULT_DOMAIN + "/window.html";
    /** Size in CSS pixels until the page reports its own. */
    private static final int FIRST_WIDTH = 256;
    private static final int FIRST_HEIGHT = 200;

    private final WindowManager windows;
    private final SharedPreferences savedPosition;
    private final Resources resources;
    private final int touchSlop;
    private final Listener listener;
    private final WebView view;
    private final WindowManager.LayoutParams layout;
    private final Handler mainThread = new Handler(Looper.getMainLooper());
    /** Calls made before the page was ready to receive them; null afterwards. */
    private List<String> queuedScripts = new ArrayList<>();
    private boolean isClosed = false;
    private boolean isFolded = false;
    private boolean isDragged = false;
    private float fingerX;
    private float fingerY;

    @SuppressLint({ "SetJavaScriptEnabled", "ClickableViewAccessibility" })
    FloatingPage(Context context, Listener listener) {
        this.listener = listener;
        windows = (WindowManager) context.getSystemService(Context.WINDOW_SERVICE);
        savedPosition = context.getSharedPreferences("floating_window", Context.MODE_PRIVATE);
        resources = context.getResources();
        touchSlop = ViewConfiguration.get(context).getScaledTouchSlop();
        layout = new WindowManager.LayoutParams(
            toScreenPixels(FIRST_WIDTH),
            toScreenPixels(FIRST_HEIGHT),
            WindowManager.LayoutParams.TYPE_APPLICATION_OVERLAY,
            WindowManager.LayoutParams.FLAG_NOT_FOCUSABLE | WindowManager.LayoutParams.FLAG_HARDWARE_ACCELERATED,
            PixelFormat.TRANSLUCENT
        );
        layout.gravity = Gravity.TOP | Gravity.LEFT;
        layout.x = savedPosition.getInt("x", screen().widthPixels);
        layout.y = savedPosition.getInt("y", screen().heightPixels / 5);

        view = new WebView(context);
        view.setBackgroundColor(Color.TRANSPARENT);
        view.setVerticalScrollBarEnabled(false);
        view.setHorizontalScrollBarEnabled(false);
        view.getSettings().setJavaScriptEnabled(true);
        view.getSettings().setAllowFileAccess(false);
        view.getSettings().setAllowContentAccess(false);
        // The window has a fixed width, so ignore the phone's font size.
        view.getSettings().setTextZoom(100);
        view.addJavascriptInterface(new Bridge(), "tembixWindow");
        view.setWebViewClient(new OwnFiles(context));
        view.setOnTouchListener(this);
        limitPosition();
        windows.addView(view, layout);
        view.loadUrl(PAGE_URL);
    }

    /** Sends a call to the page. */
    void receive(String method, Object args) throws JSONException {
        JSONObject call = new JSONObject();
        call.put("method", method);
        call.put("args", args);
        String script = "receiveCall(" + call + ")";
        if (queuedScripts != null) queuedScripts.add(script);
        else view.evaluateJavascript(script, null);
    }

    void close() {
        isClosed = true;
        windows.removeView(view);
        view.destroy();
    }

    void keepOnScreen() {
        limitPosition();
        windows.updateViewLayout(view, layout);
    }

    /** Not cached, because the values change when the phone is rotated. */
    private DisplayMetrics screen() {
        return resources.getDisplayMetrics();
    }

    private int toScreenPixels(double cssPixels) {
        return (int) Math.ceil(cssPixels * screen().density);
    }

    /** Limits the position to the screen. Moves a folded window to the nearer side. */
    private void limitPosition() {
        int right = Math.max(screen().widthPixels - layout.width, 0);
        int bottom = Math.max(screen().heightPixels - layout.height, 0);
        if (isFolded && !isDragged) layout.x = layout.x + layout.width / 2 < screen().widthPixels / 2 ? 0 : right;
        layout.x = Math.min(Math.max(layout.x, 0), right);
        layout.y = Math.min(Math.max(layout.y, 0), bottom);
    }

    /** Keeps a window at the right edge there when its width changes. */
    private void resize(JSONObject size) throws JSONException {
        boolean isAtRight = layout.x + layout.width >= screen().widthPixels;
        isFolded = size.getBoolean("isFolded");
        layout.width = toScreenPixels(size.getDouble("width"));
        layout.height = toScreenPixels(size.getDouble("height"));
        if (isAtRight) layout.x = screen().widthPixels;
        keepOnScreen();
    }

    private void handleCall(String method, Object args) throws JSONException {
        if (isClosed) return;
        switch (method) {
            case "ready":
                List<String> scripts = queuedScripts == null ? List.of() : queuedScripts;
                queuedScripts = null;
                for (String script : scripts) view.evaluateJavascript(script, null);
                break;
            case "resized":
                resize((JSONObject) args);
                break;
            default:
                listener.on(method, args);
        }
    }

    /** Passes taps on to the page. Drags move the window instead. */
    @SuppressLint("ClickableViewAccessibility")
    @Override
    public boolean onTouch(View touched, MotionEvent event) {
        float movedX = event.getRawX() - fingerX;
        float movedY = event.getRawY() - fingerY;
        switch (event.getActionMasked()) {
            case MotionEvent.ACTION_DOWN:
                fingerX = event.getRawX();
                fingerY = event.getRawY();
                return false;
            case MotionEvent.ACTION_MOVE:
                if (!isDragged && Math.hypot(movedX, movedY) < touchSlop) return false;
                if (!isDragged) cancelTap(event);
                isDragged = true;
                fingerX += movedX;
                fingerY += movedY;
                layout.x += Math.round(movedX);
                layout.y += Math.round(movedY);
                keepOnScreen();
                return true;
            case MotionEvent.ACTION_UP:
            case MotionEvent.ACTION_CANCEL:
                if (!isDragged) return false;
                isDragged = false;
                keepOnScreen();
                reportPosition();
                return true;
            default:
                return isDragged;
        }
    }

    private void cancelTap(MotionEvent event) {
        MotionEvent end = MotionEvent.obtain(event);
        end.setAction(MotionEvent.ACTION_CANCEL);
        view.onTouchEvent(end);
        end.recycle();
    }

    private void reportPosition() {
        savedPosition.edit().putInt("x", layout.x).putInt("y", layout.y).apply();
        try {
            JSONObject position = new JSONObject();
            position.put("x", layout.x / screen().density);
            position.put("y", layout.y / screen().density);
            listener.on("positionChanged", position);
        } catch (JSONException exception) {
            throw new IllegalStateException(exception);
        }
    }

    /** Safe, because this web view loads only the app's own files. */
    private class Bridge {

        /** Runs on a background thread of the web view. */
        @JavascriptInterface
        public void call(String method, String args) {
            mainThread.post(() -> {
                try {
                    handleCall(method, new JSONTokener(args).nextValue());
                } catch (JSONException exception) {
                    throw new IllegalArgumentException("Malformed call: " + method, exception);
                }
            });
        }
    }

    /** Serves only files that are built into the app. */
    private static class OwnFiles extends WebViewClient {

        private final WebViewAssetLoader files;

        OwnFiles(Context context) {
            WebViewAssetLoader.AssetsPathHandler assets = new WebViewAssetLoader.AssetsPathHandler(context);
            files = new WebViewAssetLoader.Builder()
                .addPathHandler("/", path -> assets.handle("public/" + path))
                .build();
        }

        /** Returns null only for `data:` URLs: with null, the web view would load others from the network. */
        @Override
        public WebResourceResponse shouldInterceptRequest(WebView view, WebResourceRequest request) {
            if ("data".equals(request.getUrl().getScheme())) return null;
            WebResourceResponse file = files.shouldInterceptRequest(request.getUrl());
            return file == null ? new WebResourceResponse(null, null, null) : file;
        }

        /** Blocks all links. */
        @Override
        public boolean shouldOverrideUrlLoading(WebView view, WebResourceRequest request) {
            return true;
        }
    }
}
