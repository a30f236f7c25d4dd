package com.tembix.app;

import androidx.appcompat.app.AppCompatActivity;
import androidx.lifecycle.Lifecycle;

/** Returns whether the app is visible beside another one, on a split screen. */
class PrivacyWindow implements ShellChannelsPlugin.Handler {

    static final String CHANNEL = "com.raduvaza.privacy_window";

    private final AppCompatActivity activity;

    PrivacyWindow(AppCompatActivity activity) {
        this.activity = activity;
    }

    @Override
    public Object call(String method, Object args) {
        boolean isVisible = activity.getLifecycle().getCurrentState().isAtLeast(Lifecycle.State.STARTED);
        return isVisible && activity.isInMultiWindowMode();
    }
}
