import { createStore } from 'zustand/vanilla';
import type {
  ChartPageState,
  ChartPicture,
  ChartSymbol,
  HistoryRequest,
  LiveBar,
  PageCalls,
  WebChartParams,
} from '@/chartPage/protocol';
import { type CandleSource, fetchCandleRecords } from '@/data/markets';
import { deepEquals } from '@/lib/deepEquals';
import { describeError } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import {
  type DrawingCommands,
  type DrawingState,
  INITIAL_DRAWING_STATE,
} from '@/ui-kit/chart/drawings/types';
import { chartId } from '../../chart/useCandleChoice';
import type { ChartSnapshot } from '../../share/ChartPoster';
import { followBars } from './followBars';
import { type ChannelHandlers, PageBridge } from './PageBridge';
import { chartStorageName, SavedCharts } from './savedCharts';

interface ProChartState {
  /** `failed`: the chart page couldn't be loaded. */
  readonly status: 'loading' | 'shown' | 'failed';
  readonly chart: ChartPageState | null;
  readonly drawing: DrawingState;
}

/** Settings that the chart starts with. They apply to all symbols. */
export type ChartSettings = Omit<WebChartParams, keyof ChartSymbol>;

/** What the chart displays, and for which user. */
interface DisplayedChart {
  readonly source: CandleSource;
  readonly intervalKey: string;
  readonly multiplier: string;
  readonly precision: number;
  readonly uid: string | null;
}

/**
 * Time in which the chart page must load. Missing candles don't count: the page requests them
 * again.
 */
const PAGE_LOAD_TIMEOUT_MS = 15_000;
const INITIAL_STATE: ProChartState = {
  status: 'loading',
  chart: null,
  drawing: INITIAL_DRAWING_STATE,
};

/**
 * The app's side of the pro chart: sends commands and data to the page in the iframe, and holds the
 * state that the page reports.
 */
export class ProChartController {
  readonly state = createStore<ProChartState>(() => INITIAL_STATE);
  readonly savedCharts = new SavedCharts();
  readonly drawings: DrawingCommands = {
    start: (tool) => this.call('selectLineTool', tool),
    stop: () => this.call('leaveLineTool'),
    finish: () => this.call('finishLineTool'),
    select: (id) => this.call('selectShape', id),
    change: (id, change) => this.call('changeShape', id, change),
    erase: (id) => this.call('removeShape', id),
  };

  private frame: HTMLIFrameElement | null = null;
  private bridge: PageBridge | null = null;
  /** Whether the page has received all parameters. From then on, only changes are sent. */
  private hasSentParams = false;
  private displayed: DisplayedChart | null = null;
  private stopFollowing = () => {};
  private onPictureTaken: ((picture: ChartPicture) => void) | null = null;

  /**
   * Connects to the page in the iframe. Returns the function that disconnects, which also runs when
   * another page of the app covers the chart.
   */
  open(frame: HTMLIFrameElement): () => void {
    if (frame !== this.frame) this.startInFrame(frame);
    this.bridge = new PageBridge(frame, this.handlers);
    const timeout = setTimeout(() => {
      if (!this.state.getState().chart) this.fail();
    }, PAGE_LOAD_TIMEOUT_MS);
    return () => {
      clearTimeout(timeout);
      this.stopFollowing();
      this.bridge?.close();
      // Makes the next `show` send the saved chart again, in case it has changed by then.
      this.displayed = null;
    };
  }

  private startInFrame(frame: HTMLIFrameElement) {
    this.frame = frame;
    this.hasSentParams = false;
    this.state.setState(INITIAL_STATE);
  }

  show(next: DisplayedChart, readSettings: () => ChartSettings) {
    // The iframe may contain the browser's error page instead of the chart.
    if (!isChartPage(this.frame)) return this.fail();
    const { displayed: previous } = this;
    this.displayed = next;
    // Stops sending candles of the previous symbol. The page requests those of the new one.
    this.stopFollowing();
    const symbol = this.symbolOf(next);
    const { barTime, barTimeShowName } = symbol;
    if (!this.hasSentParams) {
      this.hasSentParams = true;
      this.call('receiveAppParams', { ...readSettings(), ...symbol });
    } else if (previous && isSameButInterval(previous, next)) {
      this.call('setResolution', barTime, barTimeShowName);
    } else {
      this.call('updateSymbol', symbol.symbol, symbol);
    }
  }

  private symbolOf({
    intervalKey,
    multiplier,
    precision,
    source,
    uid,
  }: DisplayedChart): ChartSymbol {
    const storageName = chartStorageName(uid, source.symbol);
    const { drawings, layout } = this.savedCharts.read(storageName);
    return {
      symbol: source.symbol,
      id: chartId(source),
      multiplier,
      pricefix: precision,
      barTime: source.interval,
      barTimeShowName: intervalKey,
      storageName,
      savedLayout: layout,
      savedDrawings: drawings,
    };
  }

  call<Name extends keyof PageCalls>(name: Name, ...values: Parameters<PageCalls[Name]>) {
    this.bridge?.call(name, ...values);
  }

  /** Deletes all that the user has drawn and set for this symbol, including the saved chart. */
  reset() {
    if (this.displayed)
      this.savedCharts.forget(chartStorageName(this.displayed.uid, this.displayed.source.symbol));
    this.call('resetTradingView');
  }

  /** Returns the chart as displayed, with its drawings, or null if it has no candles yet. */
  async takeSnapshot(): Promise<ChartSnapshot | null> {
    if (this.state.getState().status !== 'shown') return null;
    const { picture, price } = await new Promise<ChartPicture>((resolve) => {
      this.onPictureTaken = resolve;
      this.call('takePicture');
    });
    return picture ? { picture, price } : null;
  }

  /** Loads the page again, in a new iframe. */
  retry() {
    this.state.setState(INITIAL_STATE);
  }

  private fail() {
    this.state.setState({ status: 'failed' });
  }

  private readonly handlers: ChannelHandlers = {
    onChartReady: () => this.state.setState({ status: 'shown' }),
    onChartState: (chart) => this.state.setState({ chart }),
    onDrawingState: (drawing) => this.state.setState({ drawing }),
    onAutoSaveNeeded: ({ storageName, ...chart }) => void this.savedCharts.save(storageName, chart),
    onPictureTaken: (picture) => this.onPictureTaken?.(picture),
    fetchKlineHistory: (request) => void this.sendHistory(request),
    sendWebSocket: () => {
      this.stopFollowing();
      if (!this.displayed) return;
      const send = (bar: LiveBar) => this.call('subscribeBars', bar);
      this.stopFollowing = followBars(this.displayed.source, send);
    },
  };

  private async sendHistory({ limit = 350, lTime, requestId }: HistoryRequest) {
    if (!this.displayed) return;
    const before = lTime === undefined ? undefined : lTime * 1000;
    try {
      const data = await fetchCandleRecords(this.displayed.source, { limit, before });
      this.call('onHistoryDataReceived', { requestId, success: true, data: { data } });
    } catch (error) {
      const text = `${l10nTranslate('market_dataLoadError')}: ${describeError(error)}`;
      this.call('onHistoryDataReceived', { requestId, success: false, error: text });
    }
  }
}

const isSameButInterval = (first: DisplayedChart, second: DisplayedChart) =>
  deepEquals(withoutInterval(first), withoutInterval(second));

const withoutInterval = ({ source, ...chart }: DisplayedChart) => ({
  ...chart,
  intervalKey: '',
  source: { ...source, interval: '' },
});

function isChartPage(frame: HTMLIFrameElement | null): boolean {
  try {
    return frame?.contentWindow?.receiveAppParams !== undefined;
  } catch {
    return false;
  }
}
