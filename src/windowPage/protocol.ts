/**
 * Calls between the app and the floating window. The window's host passes them on: the shell on
 * phones, the parent page in browsers.
 */

/** List of several symbols, a single symbol, or folded at the edge of the screen. */
export type WindowMode = 'normal' | 'mini' | 'edge';

/** Symbol in the window. The app stores its list of symbols in the same format. */
export interface WindowSymbol {
  readonly symbol: string;
  readonly type: 'spot' | 'future';
  readonly base: string;
  readonly quote: string;
  readonly order: number;
  readonly isPinned: boolean;
}

export interface WindowCandle {
  readonly open: number;
  readonly high: number;
  readonly low: number;
  readonly close: number;
  /** Open time in milliseconds. */
  readonly timestamp: number;
}

/** Formatted figures of a row. */
export interface TickerPayload extends Pick<WindowSymbol, 'symbol' | 'type'> {
  readonly displayName: string;
  readonly price: string;
  /** Price in the user's own currency; empty if unknown. */
  readonly fiatValue: string;
  /** Price change in percent, such as "+1.00%". */
  readonly rose: string;
  /** Empty if the change is unknown. An unchanged price has the colour of rising prices. */
  readonly priceColor: string;
  readonly roseColor: string;
  /** Only sent if `marketCard` is set. The newest candle is first. */
  readonly candles?: readonly WindowCandle[];
}

export type WindowText =
  | 'offline'
  | 'settings'
  | 'previous'
  | 'next'
  | 'one'
  | 'several'
  | 'fold'
  | 'unfold'
  | 'close'
  /** Text of the notification in which the phone explains why the app is running. */
  | 'running';

/** Texts and colours of the app, for use in the window. */
export interface WindowAppearance {
  /** Label of the button to add symbols. */
  readonly addText: string;
  readonly texts: Readonly<Record<WindowText, string>>;
  readonly isRightToLeft: boolean;
  readonly isDark: boolean;
  readonly riseColor: string;
  readonly fallColor: string;
}

export interface WindowShape {
  /** Opacity of the background, from 0 to 1. Texts are always opaque. */
  readonly opacity: number;
  readonly itemsPerPage: number;
  readonly mode: WindowMode;
}

export interface WindowStart extends WindowShape, WindowAppearance {
  readonly symbols: readonly WindowSymbol[];
  /** Whether the window shows a single symbol with its candles. */
  readonly marketCard?: boolean;
  /** Interval of the candles, such as "15m". */
  readonly timeLabel?: string;
  readonly candles?: readonly WindowCandle[];
}

/** Calls from the app to the window. */
export interface WindowCalls {
  start: WindowStart;
  updateConfig: Partial<WindowShape & WindowAppearance>;
  updateSymbolList: {
    readonly symbols: readonly WindowSymbol[];
    readonly currentPage: number;
    /** Always empty. */
    readonly affectedPages: readonly number[];
  };
  batchUpdateTickers: { readonly data: readonly TickerPayload[] };
  /** Whether the displayed prices are live. */
  updateConnection: { readonly isLive: boolean };
}

/** Calls from the window to the app. */
export interface WindowEvents {
  openSymbolDetail: Pick<WindowSymbol, 'symbol' | 'type'>;
  /** Opens the window's settings in the app. If `adds`, also opens the page to add symbols. */
  openOverlaySettings: { readonly adds: boolean };
  modeChanged: { readonly mode: WindowMode };
  /** In `mini` mode, each symbol is a page of its own. */
  pageChanged: { readonly page: number };
  /** Sent regularly. If the app doesn't respond, it has been closed or suspended. */
  checkConnection: null;
}

/** Calls from the window to its host. */
export interface HostCalls {
  ready: null;
  resized: { readonly width: number; readonly height: number; readonly isFolded: boolean };
  closed: null;
}

export type WindowCall = {
  [Name in keyof WindowCalls]: { readonly method: Name; readonly args: WindowCalls[Name] };
}[keyof WindowCalls];
