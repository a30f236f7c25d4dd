import type {
  Drawing,
  DrawingChange,
  DrawingState,
  DrawingTool,
} from '@/ui-kit/chart/drawings/types';
import type { ChartLayout } from './ChartLayout';

/**
 * What the app and the page with the chart say to each other. Whatever page takes its place has to
 * know the same names; what it lacks is passed over. Values cross as they are, never as script.
 */

/** A chart's symbol, with what its page can't know. */
export interface ChartSymbol {
  readonly symbol: string;
  /** Apart from the same symbol of the other market, or with other prices. */
  readonly id: string;
  /** What a contract's volumes count in. */
  readonly multiplier: string;
  /** As the exchange names the interval, and its key. */
  readonly barTime: string;
  readonly barTimeShowName: string;
  /** Decimals of a price. */
  readonly pricefix: number;
  /** Comes back with whatever is to be stored: it may arrive when another symbol is shown. */
  readonly savedAs: string;
  readonly savedLayout?: unknown;
  readonly savedDrawings?: unknown;
}

export interface ChartColours {
  readonly upColor: string;
  readonly downColor: string;
  readonly backgroundColor: string;
}

export type ChartLook = 'dark' | 'light';

export interface ChartTexts {
  /** Of the page: `zh`, `zh_TW`, `en`, `km`, `fa` … */
  readonly lang: string;
  readonly messages: Readonly<Record<string, string>>;
}

export interface WebChartParams extends ChartSymbol, ChartColours, ChartTexts {
  readonly theme: ChartLook;
  readonly highLowPriceLabelsVisible: boolean;
  readonly showCountdown: boolean;
  readonly decimalSign: string;
  readonly groupingSeparator: string;
  /** How far the exchange's clock is ahead of this phone's, in milliseconds. */
  readonly clockAhead: number;
  /** Of the whole app: letters are as large as on its other charts. */
  readonly screen: { readonly width: number; readonly height: number };
}

export interface HistoryRequest {
  readonly requestId: string;
  /** In seconds: only candles from before. */
  readonly lTime?: number | undefined;
  readonly firstDataRequest?: boolean;
  readonly limit?: number;
}

/** Candles as the exchange has sent them. */
export type HistoryReply =
  | {
      readonly requestId: string;
      readonly success: true;
      readonly data: { readonly data: readonly unknown[] };
    }
  | { readonly requestId: string; readonly success: false; readonly error: string };

/** The newest candle: `time` in milliseconds, prices with all their digits. */
export interface LiveBar {
  readonly time: number;
  readonly close: string;
  readonly open: string;
  readonly high: string;
  readonly low: string;
  readonly volume: number;
  /** The stream has begun anew: what came before may be missing. */
  readonly isFirst: boolean;
}

interface HistoryOrder {
  readonly id: string;
  readonly mtime: number;
  readonly side: 'buy' | 'sell';
}

/** What the app shows of the chart beside and over it. */
export interface ChartPageState {
  readonly loading: 'none' | 'initLoading' | 'loadMore' | 'loadingMore';
  readonly isEmpty: boolean;
  /** Candles can't be had at the moment; they are asked for again by themselves. */
  readonly isFailed: boolean;
  readonly isInHistory: boolean;
  /** The prices in view decide how high the chart reaches. */
  readonly isAutoScale: boolean;
  /** Of all, and of the pane with the candles at the top. */
  readonly height: number;
  readonly mainHeight: number;
  readonly layout: ChartLayout;
}

export interface ChartPicture {
  /** As an address; null before there is anything to see. */
  readonly picture: string | null;
  readonly price: string | null;
}

/** Functions of the page: `window.chartAPI` has them, but for the first two. */
export interface PageCalls {
  receiveAppParams(params: WebChartParams): void;
  addHistoryOrders(orders: readonly HistoryOrder[]): void;
  updateSymbol(symbol: string, of: ChartSymbol): void;
  setResolution(barTime: string, barTimeShowName: string): void;
  setChartType(code: number): void;
  changeLayout(change: Partial<ChartLayout>): void;
  resetTradingView(): void;
  toggleAutoScale(): void;
  resetToLatest(): void;
  switchTheme(theme: ChartLook, colours: ChartColours): void;
  setTexts(texts: ChartTexts): void;
  setShowCountdown(visible: boolean): void;
  toggleHighLowPriceLabels(visible: boolean): void;
  onHistoryDataReceived(reply: HistoryReply): void;
  subscribeBars(bar: LiveBar): void;
  /** Asks for the candles that couldn't be had once more. */
  retryHistory(): void;
  takePicture(): void;
  selectLineTool(tool: DrawingTool): void;
  leaveLineTool(): void;
  finishLineTool(): void;
  selectShape(id: string | null): void;
  changeShape(id: string, change: DrawingChange): void;
  removeShape(id: string): void;
  removeAllShapes(): void;
  removeAllStudies(): void;
  removeAllShapesAndStudies(): void;
  hideAllShapes(visible: boolean): void;
  hideAllStudies(visible: boolean): void;
  hideAllShapesAndStudies(visible: boolean): void;
}

/** What the page tells the app, each on a channel of its name. */
export interface AppChannels {
  /** The chart can be seen. */
  onChartReady: undefined;
  onChartState: ChartPageState;
  onDrawingState: DrawingState;
  onAutoSaveNeeded: {
    readonly savedAs: string;
    readonly layout: ChartLayout;
    readonly drawings: readonly Drawing[];
  };
  fetchKlineHistory: HistoryRequest;
  /** Live candles of the interval shown are wanted from now on. */
  sendWebSocket: undefined;
  onPictureTaken: ChartPicture;
}

export interface PageCall<Name extends keyof PageCalls = keyof PageCalls> {
  readonly call: Name;
  readonly values: Parameters<PageCalls[Name]>;
}

export interface AppMessage<Name extends keyof AppChannels = keyof AppChannels> {
  readonly channel: Name;
  readonly message: AppChannels[Name];
}
