package com.tembix.app;

import android.Manifest;
import android.app.Activity;
import android.content.pm.PackageManager;

/** Returns whether only the phone's settings can still allow the camera. */
class CameraAccess implements ShellChannelsPlugin.Handler {

    private final Activity activity;

    CameraAccess(Activity activity) {
        this.activity = activity;
    }

    /**
     * Call this only after the user has refused: `shouldShowRequestPermissionRationale` is also false if the app has
     * never asked. After a refusal, it is true as long as the app may ask again.
     */
    @Override
    public Object call(String method, Object args) {
        boolean isAllowed = activity.checkSelfPermission(Manifest.permission.CAMERA) == PackageManager.PERMISSION_GRANTED;
        return !isAllowed && !activity.shouldShowRequestPermissionRationale(Manifest.permission.CAMERA);
    }
}
