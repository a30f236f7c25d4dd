package com.tembix.app;

import android.os.Bundle;
import androidx.activity.EdgeToEdge;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Prices and their labels stand side by side: much larger ones would cut each other off. */
    private static final float SMALLEST_TEXT = 0.8f;
    private static final float LARGEST_TEXT = 1.1f;

    @Override
    public void onCreate(Bundle savedInstanceState) {
        registerPlugin(ShellChannelsPlugin.class);
        registerPlugin(PasskeysPlugin.class);
        super.onCreate(savedInstanceState);
        EdgeToEdge.enable(this);
    }

    /** The web view takes over the phone's font size, whatever it is. */
    @Override
    protected void load() {
        super.load();
        float chosen = getResources().getConfiguration().fontScale;
        float scale = Math.min(Math.max(chosen, SMALLEST_TEXT), LARGEST_TEXT);
        getBridge().getWebView().getSettings().setTextZoom(Math.round(100 * scale));
    }
}
