package com.tembix.app;

import android.content.Intent;
import android.os.Bundle;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Limits of the font size. Prices and their labels are side by side, and would cut each other off. */
    private static final float MIN_FONT_SCALE = 0.8f;
    private static final float MAX_FONT_SCALE = 1.1f;

    /**
     * Prevents a link or shortcut from opening twice: when Android restarts an app that it has ended, it passes the
     * intent of the first start again.
     */
    private void ignoreRepeatedIntent(Bundle savedInstanceState) {
        boolean isFromRecents = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromRecents) setIntent(new Intent(Intent.ACTION_MAIN));
    }

    @Override
    public void onCreate(Bundle savedInstanceState) {
        ignoreRepeatedIntent(savedInstanceState);
        registerPlugin(ShellChannelsPlugin.class);
        registerPlugin(PasskeysPlugin.class);
        super.onCreate(savedInstanceState);
        EdgeToEdge.enable(this);
    }

    /** By default, the web view uses the phone's font size without limits. */
    @Override
    protected void load() {
        super.load();
        float systemScale = getResources().getConfiguration().fontScale;
        float scale = Math.min(Math.max(systemScale, MIN_FONT_SCALE), MAX_FONT_SCALE);
        getBridge().getWebView().getSettings().setTextZoom(Math.round(100 * scale));
    }
}
