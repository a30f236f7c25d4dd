package com.tembix.app;

import android.view.View;
import android.widget.Toast;
import com.getcapacitor.JSObject;
import java.util.HashMap;
import java.util.HashSet;
import java.util.Map;
import java.util.Set;
import java.util.concurrent.FutureTask;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/** Shows web pages in separate web views. In the app's own, they could access the shell's plug-ins. */
class WebPages implements ShellChannelsPlugin.Handler {

    static final String CHANNEL = "com.tembix/secure_webview_bridge";

    private final ShellChannelsPlugin shell;
    private final Map<Integer, WebPage> pages = new HashMap<>();

    WebPages(ShellChannelsPlugin shell) {
        this.shell = shell;
    }

    /** Runs on the UI thread, because Android allows access to views only there. */
    @Override
    public Object call(String method, Object args) throws Exception {
        FutureTask<Object> task = new FutureTask<>(() -> run(method, (JSONObject) args));
        shell.getActivity().runOnUiThread(task);
        return task.get();
    }

    private Object run(String method, JSONObject args) throws JSONException {
        if (method.equals("deleteSiteData")) {
            return SiteData.delete(shell.getActivity(), args.getString("url"), args.getBoolean("keepsCookies"));
        }
        int id = args.getInt("viewId");
        if (method.equals("open")) {
            WebPage.Listener listener = (event, message) -> report(id, event, message);
            ThirdPartyVisit visit = new ThirdPartyVisit(args.optJSONObject("visit"));
            View app = shell.getBridge().getWebView();
            pages.put(id, new WebPage(shell.getActivity(), app, args.optBoolean("isDark"), visit, listener));
            return null;
        }
        WebPage page = pages.get(id);
        if (page == null) return null;
        switch (method) {
            case "attach":
                return page.attach(toStringSet(args.getJSONArray("origins")), args.getInt("epoch"));
            case "detach":
                page.detach();
                return null;
            case "invalidate":
                page.invalidate(args.getInt("epoch"), args.optInt("exceptRequestId", WebPage.NO_REQUEST));
                return null;
            case "complete":
                page.complete(args.getInt("requestId"), args.optString("payload"));
                return null;
            case "announce":
                page.announce(args.getInt("revision"));
                return null;
            case "place":
                page.place(
                    args.getDouble("x"),
                    args.getDouble("y"),
                    args.getDouble("width"),
                    args.getDouble("height")
                );
                return null;
            case "cover":
                page.cover(args.getBoolean("isCovered"));
                return null;
            case "load":
                page.load(args.getString("url"));
                return null;
            case "reload":
                page.reload();
                return null;
            case "goBack":
                return page.goBack();
            case "showMessage":
                showToast(args.getString("message"));
                return null;
            case "close":
                pages.remove(id);
                page.close();
                return null;
            default:
                throw new IllegalArgumentException("Unknown method: " + method);
        }
    }

    private void showToast(String message) {
        Toast.makeText(shell.getActivity(), message, Toast.LENGTH_SHORT).show();
    }

    private void report(int id, String event, JSObject message) {
        message.put("viewId", id);
        shell.send(CHANNEL, event, message, (value, error) -> {});
    }

    private static Set<String> toStringSet(JSONArray list) throws JSONException {
        Set<String> texts = new HashSet<>();
        for (int index = 0; index < list.length(); index++) texts.add(list.getString(index));
        return texts;
    }
}
