package com.tembix.app;

import android.content.Intent;
import android.os.Bundle;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Limits of the font size. Prices and their labels are side by side, and would cut each other off. */
    private static final float SMALLEST_TEXT = 0.8f;
    private static final float LARGEST_TEXT = 1.1f;

    /**
     * Prevents a link or shortcut from opening twice: when Android restarts an app that it has ended, it passes the one
     * from the first start again.
     */
    private void forgetWhatWasOpened(Bundle savedInstanceState) {
        boolean isFromRecents = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromRecents) setIntent(new Intent(Intent.ACTION_MAIN));
    }

    @Override
    public void onCreate(Bundle savedInstanceState) {
        forgetWhatWasOpened(savedInstanceState);
        registerPlugin(ShellChannelsPlugin.class);
        registerPlugin(PasskeysPlugin.class);
        super.onCreate(savedInstanceState);
        EdgeToEdge.enable(this);
    }

    /** By default, the web view uses the phone's font size without limits. */
    @Override
    protected void load() {
        super.load();
        float chosen = getResources().getConfiguration().fontScale;
        float scale = Math.min(Math.max(chosen, SMALLEST_TEXT), LARGEST_TEXT);
        getBridge().getWebView().getSettings().setTextZoom(Math.round(100 * scale));
    }
}
