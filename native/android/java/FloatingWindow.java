package com.tembix.app;

import android.content.ComponentCallbacks;
import android.content.Context;
import android.content.Intent;
import android.content.res.Configuration;
import android.net.Uri;
import android.provider.Settings;
import java.util.concurrent.FutureTask;
import org.json.JSONException;
import org.json.JSONObject;

/** Opens and closes the window with prices above all apps, and connects its page with the app. */
class FloatingWindow implements ShellChannelsPlugin.Handler, ComponentCallbacks {

    static final String CHANNEL = "com.raduvaza.overlay_window";

    private final ShellChannelsPlugin shell;
    private final Context context;
    private FloatingPage page;

    FloatingWindow(ShellChannelsPlugin shell) {
        this.shell = shell;
        context = shell.getContext().getApplicationContext();
    }

    /** Runs on the UI thread, because Android allows access to views only there. */
    @Override
    public Object call(String method, Object args) throws Exception {
        FutureTask<Object> task = new FutureTask<>(() -> run(method, args));
        shell.getActivity().runOnUiThread(task);
        return task.get();
    }

    private Object run(String method, Object args) throws JSONException {
        switch (method) {
            case "checkPermission":
                return Settings.canDrawOverlays(context);
            case "requestPermission":
                Uri app = Uri.parse("package:" + context.getPackageName());
                shell.getActivity().startActivity(new Intent(Settings.ACTION_MANAGE_OVERLAY_PERMISSION, app));
                return null;
            case "isRunning":
                return page != null;
            case "start":
                return start((JSONObject) args);
            case "stop":
                close();
                return true;
            case "bringToFront":
                Intent front = new Intent(context, MainActivity.class);
                front.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK | Intent.FLAG_ACTIVITY_REORDER_TO_FRONT);
                context.startActivity(front);
                return null;
            default:
                if (page != null) page.receive(method, args);
                return null;
        }
    }

    private boolean start(JSONObject args) throws JSONException {
        if (!Settings.canDrawOverlays(context)) return false;
        close();
        FloatingWindowService.start(context, args.getJSONObject("texts").getString("running"));
        try {
            page = new FloatingPage(context, this::handlePageCall);
        } catch (RuntimeException exception) {
            // Some phones refuse the window despite the permission. The service would keep running without it.
            FloatingWindowService.stop(context);
            throw exception;
        }
        page.receive("start", args);
        context.registerComponentCallbacks(this);
        return true;
    }

    /** Runs on the UI thread, too. */
    private void handlePageCall(String method, Object args) {
        if (method.equals("closed")) {
            close();
            callApp("overlayClosed", null);
        } else {
            callApp(method, args);
        }
    }

    private void callApp(String method, Object args) {
        shell.send(CHANNEL, method, args, (value, error) -> {});
    }

    /** Also called when the app is closed, because the window gets its prices from the app. */
    void close() {
        if (page == null) return;
        context.unregisterComponentCallbacks(this);
        FloatingWindowService.stop(context);
        page.close();
        page = null;
    }

    /** After a rotation of the phone, the window may be outside the screen. */
    @Override
    public void onConfigurationChanged(Configuration configuration) {
        if (page != null) page.keepOnScreen();
    }

    @Override
    public void onLowMemory() {}
}
