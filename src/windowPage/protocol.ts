/** What the app and the floating window tell each other. Whatever holds the window passes it on. */

/** A page of several pairs, one pair, or folded at the edge of the screen. */
export type WindowMode = 'normal' | 'mini' | 'edge';

/** A pair as the app stores it, too. */
export interface WindowSymbol {
  readonly symbol: string;
  readonly type: 'spot' | 'future';
  readonly base: string;
  readonly quote: string;
  readonly order: number;
  readonly isPinned: boolean;
}

export interface SentCandle {
  readonly open: number;
  readonly high: number;
  readonly low: number;
  readonly close: number;
  /** When it opened, in milliseconds. */
  readonly timestamp: number;
}

/** A row as it is to be drawn. */
export interface TickerPayload extends Pick<WindowSymbol, 'symbol' | 'type'> {
  readonly displayName: string;
  readonly price: string;
  /** In the user's own currency; empty when that isn't known. */
  readonly fiatValue: string;
  readonly rose: string;
  /** Empty for what has neither risen nor fallen. */
  readonly priceColor: string;
  readonly roseColor: string;
  /** Of a card, the newest first. */
  readonly candles?: readonly SentCandle[];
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
  /** For the phone, which tells why the app runs. */
  | 'running';

/** The window speaks and looks as the app does. */
export interface WindowLook {
  /** On the button that leads to more pairs. */
  readonly addText: string;
  readonly texts: Readonly<Record<WindowText, string>>;
  readonly isRightToLeft: boolean;
  readonly isDark: boolean;
  readonly riseColor: string;
  readonly fallColor: string;
}

export interface WindowShape {
  /** Of its ground, from 0 to 1; its texts are always whole. */
  readonly opacity: number;
  readonly itemsPerPage: number;
  readonly mode: WindowMode;
}

export interface WindowStart extends WindowShape, WindowLook {
  readonly symbols: readonly WindowSymbol[];
  /** One pair with its candles. */
  readonly marketCard?: boolean;
  readonly timeLabel?: string;
  readonly candles?: readonly SentCandle[];
}

/** By the app, to the window. */
export interface WindowCalls {
  start: WindowStart;
  updateConfig: Partial<WindowShape & WindowLook>;
  updateSymbolList: {
    readonly symbols: readonly WindowSymbol[];
    readonly currentPage: number;
    readonly affectedPages: readonly number[];
  };
  batchUpdateTickers: { readonly data: readonly TickerPayload[] };
  /** Whether what the window shows is of now. */
  updateConnection: { readonly isLive: boolean };
}

/** By the window, to the app. */
export interface WindowEvents {
  openSymbolDetail: Pick<WindowSymbol, 'symbol' | 'type'>;
  openOverlaySettings: { readonly adds: boolean };
  modeChanged: { readonly mode: WindowMode };
  /** In a mode with one pair each is a page. */
  pageChanged: { readonly page: number };
  /** Asked all the time: an app that doesn't answer is gone, or asleep. */
  checkConnection: null;
}

/** By the window, to whatever holds it. */
export interface HolderCalls {
  ready: null;
  resized: { readonly width: number; readonly height: number; readonly isFolded: boolean };
  closed: null;
}

export type WindowCall = {
  [Name in keyof WindowCalls]: { readonly method: Name; readonly args: WindowCalls[Name] };
}[keyof WindowCalls];
