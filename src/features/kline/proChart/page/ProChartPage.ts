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
import { errorText } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import {
  type DrawingCommands,
  type DrawingState,
  NOTHING_DRAWN,
} from '@/ui-kit/chart/drawings/types';
import { chartId } from '../../chart/useShownCandles';
import type { ChartMoment } from '../../share/ChartPoster';
import { followBars } from './followBars';
import { type Hearing, PageBridge } from './PageBridge';
import { chartName, SavedCharts } from './savedCharts';

interface ProChartState {
  /** `failed`: the page itself can't be had. */
  readonly status: 'loading' | 'shown' | 'failed';
  readonly chart: ChartPageState | null;
  readonly drawing: DrawingState;
}

/** What a chart starts with, whatever symbol it shows. */
export type ChartSettings = Omit<WebChartParams, keyof ChartSymbol>;

/** What the user wants to see, and who he is. */
interface ShownChart {
  readonly source: CandleSource;
  readonly intervalKey: string;
  readonly multiplier: string;
  readonly precision: number;
  readonly uid: string | null;
}

/** For the page itself. Candles that don't come are another matter: it asks for them again. */
const PATIENCE_MS = 15_000;
const FIRST: ProChartState = { status: 'loading', chart: null, drawing: NOTHING_DRAWN };

/** The app's half of the pro chart: hands the page what it draws, and keeps what it is told. */
export class ProChartPage {
  readonly state = createStore<ProChartState>(() => FIRST);
  readonly saved = new SavedCharts();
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
  /** The page knows what to draw; from then on it hears of changes. */
  private hasBegun = false;
  private shown: ShownChart | null = null;
  private stopFollowing = () => {};
  private takePicture: ((picture: ChartPicture) => void) | null = null;

  /** Answers how to leave it: when another page of the app covers it, too. */
  open(frame: HTMLIFrameElement): () => void {
    if (frame !== this.frame) this.begin(frame);
    this.bridge = new PageBridge(frame, this.hearing);
    const patience = setTimeout(() => {
      if (!this.state.getState().chart) this.fail();
    }, PATIENCE_MS);
    return () => {
      clearTimeout(patience);
      this.stopFollowing();
      this.bridge?.close();
      // What is stored may have changed before it is seen again.
      this.shown = null;
    };
  }

  private begin(frame: HTMLIFrameElement) {
    this.frame = frame;
    this.hasBegun = false;
    this.state.setState(FIRST);
  }

  show(next: ShownChart, settings: () => ChartSettings) {
    // A browser's own page about a failure can't be told what to draw.
    if (!isChartPage(this.frame)) return this.fail();
    const { shown } = this;
    this.shown = next;
    // From now on no other candle reaches the page. It will ask for these.
    this.stopFollowing();
    const symbol = this.symbolOf(next);
    const { barTime, barTimeShowName } = symbol;
    if (!this.hasBegun) {
      this.hasBegun = true;
      this.call('receiveAppParams', { ...settings(), ...symbol });
    } else if (shown && isSameButInterval(shown, next)) {
      this.call('setResolution', barTime, barTimeShowName);
    } else {
      this.call('updateSymbol', symbol.symbol, symbol);
    }
  }

  private symbolOf({ intervalKey, multiplier, precision, source, uid }: ShownChart): ChartSymbol {
    const savedAs = chartName(uid, source.symbol);
    const { drawings, layout } = this.saved.read(savedAs);
    return {
      symbol: source.symbol,
      id: chartId(source),
      multiplier,
      pricefix: precision,
      barTime: source.interval,
      barTimeShowName: intervalKey,
      savedAs,
      savedLayout: layout,
      savedDrawings: drawings,
    };
  }

  call<Name extends keyof PageCalls>(name: Name, ...values: Parameters<PageCalls[Name]>) {
    this.bridge?.call(name, ...values);
  }

  /** All that the user has drawn and set for this symbol, and what was saved of it. */
  reset() {
    if (this.shown) this.saved.forget(chartName(this.shown.uid, this.shown.source.symbol));
    this.call('resetTradingView');
  }

  /** The chart as it is now, with its drawings; null before there are any candles. */
  async takeMoment(): Promise<ChartMoment | null> {
    if (this.state.getState().status !== 'shown') return null;
    const { picture, price } = await new Promise<ChartPicture>((resolve) => {
      this.takePicture = resolve;
      this.call('takePicture');
    });
    return picture ? { picture, price } : null;
  }

  /** With a frame of its own. */
  tryAgain() {
    this.state.setState(FIRST);
  }

  private fail() {
    this.state.setState({ status: 'failed' });
  }

  private readonly hearing: Hearing = {
    onChartReady: () => this.state.setState({ status: 'shown' }),
    onChartState: (chart) => this.state.setState({ chart }),
    onDrawingState: (drawing) => this.state.setState({ drawing }),
    onAutoSaveNeeded: ({ savedAs, ...chart }) => void this.saved.save(savedAs, chart),
    onPictureTaken: (picture) => this.takePicture?.(picture),
    fetchKlineHistory: (request) => void this.answer(request),
    sendWebSocket: () => {
      this.stopFollowing();
      if (!this.shown) return;
      const send = (bar: LiveBar) => this.call('subscribeBars', bar);
      this.stopFollowing = followBars(this.shown.source, send);
    },
  };

  private async answer({ limit = 350, lTime, requestId }: HistoryRequest) {
    if (!this.shown) return;
    const before = lTime === undefined ? undefined : lTime * 1000;
    try {
      const data = await fetchCandleRecords(this.shown.source, { limit, before });
      this.call('onHistoryDataReceived', { requestId, success: true, data: { data } });
    } catch (error) {
      const text = `${l10nTranslate('market_dataLoadError')}: ${errorText(error)}`;
      this.call('onHistoryDataReceived', { requestId, success: false, error: text });
    }
  }
}

const isSameButInterval = (one: ShownChart, other: ShownChart) =>
  deepEquals(withoutInterval(one), withoutInterval(other));

const withoutInterval = ({ source, ...chart }: ShownChart) => ({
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
