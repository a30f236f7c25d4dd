package com.tembix.app;

import android.Manifest;
import android.app.Activity;
import android.content.pm.PackageManager;

/** Whether the user has refused the camera for good: he isn't asked again, and only the settings can allow it. */
class CameraAccess implements ShellChannelsPlugin.Handler {

    private final Activity activity;

    CameraAccess(Activity activity) {
        this.activity = activity;
    }

    /** Before it asks once more, Android wants the user to be given a reason. */
    @Override
    public Object call(String method, Object args) {
        boolean isAllowed = activity.checkSelfPermission(Manifest.permission.CAMERA) == PackageManager.PERMISSION_GRANTED;
        return !isAllowed && !activity.shouldShowRequestPermissionRationale(Manifest.permission.CAMERA);
    }
}
