import type {
  Drawing,
  DrawingChange,
  DrawingState,
  DrawingTool,
} from '@/ui-kit/chart/drawings/types';
import type { ChartLayout } from './ChartLayout';

/**
 * Messages between the app and the page with the chart. A page with another chart can replace this
 * one if it uses the same names. Calls that a page doesn't support are ignored. Values are sent as
 * data, never as script.
 */

/** Symbol of a chart, with everything that the page can't find out itself. */
export interface ChartSymbol {
  readonly symbol: string;
  /**
   * Identifies the chart. Unlike `symbol`, it differs between spot and futures, and between last
   * and mark prices.
   */
  readonly id: string;
  /** Factor that converts a contract's volume to coins. */
  readonly multiplier: string;
  /** Interval in the exchange's notation; `barTimeShowName` is its key in the app. */
  readonly barTime: string;
  readonly barTimeShowName: string;
  /** Number of decimals of a price. */
  readonly pricefix: number;
  /**
   * Name under which the chart is saved. The page returns it with the data to save, as the app may
   * show another symbol by then.
   */
  readonly storageName: string;
  readonly savedLayout?: unknown;
  readonly savedDrawings?: unknown;
}

export interface ChartColours {
  readonly upColor: string;
  readonly downColor: string;
  readonly backgroundColor: string;
}

export type ChartThemeName = 'dark' | 'light';

export interface ChartTexts {
  /** Language code of the page: `zh`, `zh_TW`, `en`, `km`, `fa` … */
  readonly lang: string;
  readonly messages: Readonly<Record<string, string>>;
}

export interface WebChartParams extends ChartSymbol, ChartColours, ChartTexts {
  readonly theme: ChartThemeName;
  readonly highLowPriceLabelsVisible: boolean;
  readonly showCountdown: boolean;
  readonly decimalSign: string;
  readonly groupingSeparator: string;
  /** Milliseconds by which the exchange's clock is ahead of the phone's. */
  readonly clockAhead: number;
  /** Size of the whole app, so that the text is as large as in the app's other charts. */
  readonly screen: { readonly width: number; readonly height: number };
}

export interface HistoryRequest {
  readonly requestId: string;
  /** Time in seconds. Only earlier candles are requested. */
  readonly lTime?: number | undefined;
  readonly firstDataRequest?: boolean;
  readonly limit?: number;
}

/** Contains the candles as the exchange has sent them. */
export type HistoryReply =
  | {
      readonly requestId: string;
      readonly success: true;
      readonly data: { readonly data: readonly unknown[] };
    }
  | { readonly requestId: string; readonly success: false; readonly error: string };

/** Newest candle. `time` is in milliseconds, prices are strings with all their digits. */
export interface LiveBar {
  readonly time: number;
  readonly close: string;
  readonly open: string;
  readonly high: string;
  readonly low: string;
  readonly volume: number;
  /** Whether the stream has just connected: earlier candles may be missing. */
  readonly isFirst: boolean;
}

interface HistoryOrder {
  readonly id: string;
  readonly mtime: number;
  readonly side: 'buy' | 'sell';
}

/** State that the app needs for its controls around the chart. */
export interface ChartPageState {
  readonly loading: 'none' | 'initLoading' | 'loadMore' | 'loadingMore';
  readonly isEmpty: boolean;
  /** Whether the candles can't be loaded at the moment. The page retries automatically. */
  readonly isFailed: boolean;
  readonly isScrolledBack: boolean;
  /** Whether the price axis adapts to the visible candles. */
  readonly isAutoScale: boolean;
  /** `height` is that of the whole chart, `mainHeight` that of the top pane with the candles. */
  readonly height: number;
  readonly mainHeight: number;
  readonly layout: ChartLayout;
}

export interface ChartPicture {
  /** Data URL; null if nothing has been painted yet. */
  readonly picture: string | null;
  readonly price: string | null;
}

/**
 * Functions of the page. `receiveAppParams` is on `window`, the others are on `window.chartAPI`.
 */
export interface PageCalls {
  receiveAppParams(params: WebChartParams): void;
  addHistoryOrders(orders: readonly HistoryOrder[]): void;
  updateSymbol(symbol: string, details: ChartSymbol): void;
  setResolution(barTime: string, barTimeShowName: string): void;
  setChartType(code: number): void;
  changeLayout(change: Partial<ChartLayout>): void;
  resetTradingView(): void;
  toggleAutoScale(): void;
  resetToLatest(): void;
  switchTheme(theme: ChartThemeName, colours: ChartColours): void;
  setTexts(texts: ChartTexts): void;
  setShowCountdown(visible: boolean): void;
  toggleHighLowPriceLabels(visible: boolean): void;
  onHistoryDataReceived(reply: HistoryReply): void;
  subscribeBars(bar: LiveBar): void;
  /**
   * Loads the candles that are missing after a failure, without waiting for the automatic retry.
   */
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
  /** Despite their names, the following functions show everything again if `visible` is true. */
  hideAllShapes(visible: boolean): void;
  hideAllStudies(visible: boolean): void;
  hideAllShapesAndStudies(visible: boolean): void;
}

/** Messages from the page to the app, by channel. */
export interface AppChannels {
  /** Sent once, when the candles are visible or can't be loaded. */
  onChartReady: undefined;
  onChartState: ChartPageState;
  onDrawingState: DrawingState;
  onAutoSaveNeeded: {
    readonly storageName: string;
    readonly layout: ChartLayout;
    readonly drawings: readonly Drawing[];
  };
  fetchKlineHistory: HistoryRequest;
  /** Requests live candles of the displayed interval. */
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
