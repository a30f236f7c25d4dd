package com.tembix.app;

import com.getcapacitor.JSObject;
import java.text.DecimalFormatSymbols;

/** How the device writes numbers, which can differ from the usage of its language. */
class NumberSymbols implements ShellChannelsPlugin.Handler {

    @Override
    public Object call(String method, Object args) {
        DecimalFormatSymbols symbols = DecimalFormatSymbols.getInstance();
        JSObject answer = new JSObject();
        answer.put("decimalSeparator", String.valueOf(symbols.getDecimalSeparator()));
        answer.put("groupingSeparator", String.valueOf(symbols.getGroupingSeparator()));
        return answer;
    }
}
