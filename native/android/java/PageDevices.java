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
    private final ThirdPartyVisit visit;
    private final ActivityResultLauncher<String[]> permissions;
    private final ActivityResultLauncher<Intent> files;
    private PermissionRequest pendingRequest;
    private ValueCallback<Uri[]> fileCallback;

    PageDevices(ComponentActivity activity, WebView view, ThirdPartyVisit visit) {
        this.view = view;
        this.visit = visit;
        ActivityResultRegistry results = activity.getActivityResultRegistry();
        String name = UUID.randomUUID().toString();
        permissions = results.register(name + " permissions", new RequestMultiplePermissions(), this::finishRequest);
        files = results.register(name + " files", new StartActivityForResult(), this::finishFileSelection);
    }

    /** Returns the permissions for the requested devices. Pages never get access to anything else. */
    private static Map<String, String> permissionsFor(PermissionRequest request) {
        Map<String, String> needed = new LinkedHashMap<>();
        for (String resource : request.getResources()) {
            if (PERMISSIONS.containsKey(resource)) needed.put(resource, PERMISSIONS.get(resource));
        }
        return needed;
    }

    void handleRequest(PermissionRequest request) {
        Map<String, String> needed = permissionsFor(request);
        if (pendingRequest != null || needed.isEmpty() || !visit.trusts(view.getUrl())) {
            request.deny();
            return;
        }
        pendingRequest = request;
        permissions.launch(needed.values().toArray(new String[0]));
    }

    private void finishRequest(Map<String, Boolean> granted) {
        PermissionRequest request = pendingRequest;
        pendingRequest = null;
        if (request == null) return;
        Map<String, String> needed = permissionsFor(request);
        boolean hasAll = needed.values().stream().allMatch(permission -> Boolean.TRUE.equals(granted.get(permission)));
        // The view may have opened another page in the meantime.
        if (hasAll && visit.trusts(view.getUrl())) request.grant(needed.keySet().toArray(new String[0]));
        else request.deny();
    }

    void chooseFiles(ValueCallback<Uri[]> callback, FileChooserParams options) {
        if (fileCallback != null || !visit.trusts(view.getUrl())) {
            callback.onReceiveValue(null);
            return;
        }
        fileCallback = callback;
        try {
            files.launch(options.createIntent());
        } catch (ActivityNotFoundException exception) {
            fileCallback = null;
            callback.onReceiveValue(null);
        }
    }

    private void finishFileSelection(ActivityResult result) {
        ValueCallback<Uri[]> callback = fileCallback;
        fileCallback = null;
        if (callback == null) return;
        boolean isTrusted = visit.trusts(view.getUrl());
        callback.onReceiveValue(isTrusted ? FileChooserParams.parseResult(result.getResultCode(), result.getData()) : null);
    }

    void close() {
        pendingRequest = null;
        fileCallback = null;
        permissions.unregister();
        files.unregister();
    }
}
