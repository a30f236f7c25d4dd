package com.tembix.app;

import androidx.appcompat.app.AppCompatActivity;
import androidx.lifecycle.Lifecycle;

/** Returns whether the app is visible beside another app, on a split screen. */
class SplitScreenDetector implements ShellChannelsPlugin.Handler {

    static final String CHANNEL = "com.raduvaza.privacy_window";

    private final AppCompatActivity activity;

    SplitScreenDetector(AppCompatActivity activity) {
        this.activity = activity;
    }

    @Override
    public Object call(String method, Object args) {
        boolean isVisible = activity.getLifecycle().getCurrentState().isAtLeast(Lifecycle.State.STARTED);
        return isVisible && activity.isInMultiWindowMode();
    }
}
