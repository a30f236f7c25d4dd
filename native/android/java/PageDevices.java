package com.tembix.app;

import android.Manifest;
import android.content.ActivityNotFoundException;
import android.content.Intent;
import android.net.Uri;
import android.webkit.PermissionRequest;
import android.webkit.ValueCallback;
import android.webkit.WebChromeClient.FileChooserParams;
import android.webkit.WebView;
import androidx.activity.ComponentActivity;
import androidx.activity.result.ActivityResult;
import androidx.activity.result.ActivityResultLauncher;
import androidx.activity.result.ActivityResultRegistry;
import androidx.activity.result.contract.ActivityResultContracts.RequestMultiplePermissions;
import androidx.activity.result.contract.ActivityResultContracts.StartActivityForResult;
import java.util.LinkedHashMap;
import java.util.Map;
import java.util.UUID;

/** Lets the trusted host's pages use the camera, the microphone and files. Refuses others without asking the user. */
class PageDevices {

    private static final Map<String, String> PERMISSIONS = Map.of(
        PermissionRequest.RESOURCE_VIDEO_CAPTURE,
        Manifest.permission.CAMERA,
        PermissionRequest.RESOURCE_AUDIO_CAPTURE,
        Manifest.permission.RECORD_AUDIO
    );

    private final WebView view;
    private final Visit visit;
    private final ActivityResultLauncher<String[]> permissions;
    private final ActivityResultLauncher<Intent> files;
    private PermissionRequest asked;
    private ValueCallback<Uri[]> choosing;

    PageDevices(ComponentActivity activity, WebView view, Visit visit) {
        this.view = view;
        this.visit = visit;
        ActivityResultRegistry results = activity.getActivityResultRegistry();
        String name = UUID.randomUUID().toString();
        permissions = results.register(name + " permissions", new RequestMultiplePermissions(), this::answer);
        files = results.register(name + " files", new StartActivityForResult(), this::choose);
    }

    /** Returns the permissions for the requested devices. Pages never get access to anything else. */
    private static Map<String, String> neededFor(PermissionRequest request) {
        Map<String, String> needed = new LinkedHashMap<>();
        for (String resource : request.getResources()) {
            if (PERMISSIONS.containsKey(resource)) needed.put(resource, PERMISSIONS.get(resource));
        }
        return needed;
    }

    void ask(PermissionRequest request) {
        Map<String, String> needed = neededFor(request);
        if (asked != null || needed.isEmpty() || !visit.trusts(view.getUrl())) {
            request.deny();
            return;
        }
        asked = request;
        permissions.launch(needed.values().toArray(new String[0]));
    }

    private void answer(Map<String, Boolean> granted) {
        PermissionRequest request = asked;
        asked = null;
        if (request == null) return;
        Map<String, String> needed = neededFor(request);
        boolean hasAll = needed.values().stream().allMatch(permission -> Boolean.TRUE.equals(granted.get(permission)));
        // The view may have opened another page in the meantime.
        if (hasAll && visit.trusts(view.getUrl())) request.grant(needed.keySet().toArray(new String[0]));
        else request.deny();
    }

    void chooseFiles(ValueCallback<Uri[]> callback, FileChooserParams wanted) {
        if (choosing != null || !visit.trusts(view.getUrl())) {
            callback.onReceiveValue(null);
            return;
        }
        choosing = callback;
        try {
            files.launch(wanted.createIntent());
        } catch (ActivityNotFoundException exception) {
            choosing = null;
            callback.onReceiveValue(null);
        }
    }

    private void choose(ActivityResult result) {
        ValueCallback<Uri[]> callback = choosing;
        choosing = null;
        if (callback == null) return;
        boolean isTrusted = visit.trusts(view.getUrl());
        callback.onReceiveValue(isTrusted ? FileChooserParams.parseResult(result.getResultCode(), result.getData()) : null);
    }

    void close() {
        asked = null;
        choosing = null;
        permissions.unregister();
        files.unregister();
    }
}
