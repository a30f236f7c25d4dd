package com.tembix.app;

import com.getcapacitor.JSObject;
import java.text.DecimalFormatSymbols;

/** Returns the phone's separators for numbers. They can differ from those of its language. */
class NumberSymbols implements ShellChannelsPlugin.Handler {

    @Override
    public Object call(String method, Object args) {
        DecimalFormatSymbols symbols = DecimalFormatSymbols.getInstance();
        JSObject result = new JSObject();
        result.put("decimalSeparator", String.valueOf(symbols.getDecimalSeparator()));
        result.put("groupingSeparator", String.valueOf(symbols.getGroupingSeparator()));
        return result;
    }
}
