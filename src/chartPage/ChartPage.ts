import { deepEquals } from '@/lib/deepEquals';
import { setNumberSymbols } from '@/lib/numbers';
import { findLocale } from '@/texts/locales';
import { textTable } from '@/texts/table';
import { ChartController } from '@/ui-kit/chart/ChartController';
import { ChartView } from '@/ui-kit/chart/ChartView';
import { CandleFeed, FIRST_CANDLES } from '@/ui-kit/chart/candles/CandleFeed';
import { buildKlineIntervalOptions } from '@/ui-kit/chart/candles/klineIntervals';
import { createChartType } from '@/ui-kit/chart/chartTypes/createChartType';
import { buildChartTheme } from '@/ui-kit/chart/config/ChartTheme';
import type { Drawings } from '@/ui-kit/chart/drawings/types';
import { askForOlder } from '@/ui-kit/chart/gestures/zoomCandles';
import { offeredIndicators } from '@/ui-kit/chart/indicators/registry';
import { pictureOf } from '@/ui-kit/chart/pictureOf';
import { themeColour } from '@/ui-kit/theme/themeColour';
import { AppCandles } from './AppCandles';
import { type ChartLayout, FIRST_LAYOUT, readLayout } from './ChartLayout';
import type {
  ChartColours,
  ChartLook,
  ChartPageState,
  ChartSymbol,
  ChartTexts,
  PageCalls,
  WebChartParams,
} from './protocol';
import { tellApp } from './tellApp';

/** Bricks and columns stand for many candles each: so many may be fetched to fill a chart. */
const CANDLES_TO_FILL = 3000;

const chartTheme = (look: ChartLook, { screen }: WebChartParams) =>
  buildChartTheme(look, themeColour, { ...screen, pixelRatio: devicePixelRatio });

/** Settings last as long as the page: what outlives it is the app's to keep. */
function passingStorage() {
  const entries = new Map<string, string>();
  return {
    read: (key: string) => entries.get(key) ?? null,
    write: (key: string, text: string) => void entries.set(key, text),
  };
}

function showLook(look: ChartLook, { backgroundColor, downColor, upColor }: ChartColours) {
  const { dataset, style } = document.documentElement;
  dataset.look = look;
  style.setProperty('--color-rise', upColor);
  style.setProperty('--color-fall', downColor);
  style.setProperty('--background-color-page', backgroundColor);
}

function showTexts({ lang, messages }: ChartTexts) {
  const locale = findLocale(lang) ?? 'en-US';
  document.documentElement.lang = locale;
  textTable.setState({ locale, messages });
}

/** A chart that does what the app around it asks for. */
export class ChartPage implements Omit<PageCalls, 'receiveAppParams'> {
  private readonly chart: ChartController;
  private readonly drawings: Drawings;
  private symbol: ChartSymbol;
  private layout = FIRST_LAYOUT;
  private marks = { showsCountdown: true, showsHighLow: false };
  private showsStudies = true;
  private candles: AppCandles | null = null;
  private feed: CandleFeed | null = null;
  private isFailed = false;
  private isReady = false;
  private told: ChartPageState | null = null;

  constructor(
    private readonly host: HTMLElement,
    private readonly params: WebChartParams,
    draw: (chart: ChartController) => Drawings,
  ) {
    setNumberSymbols({
      decimalSeparator: params.decimalSign,
      groupingSeparator: params.groupingSeparator,
    });
    showTexts(params.texts);
    showLook(params.theme, params);
    this.symbol = params;
    this.marks = {
      showsCountdown: params.showCountdown,
      showsHighLow: params.highLowPriceLabelsVisible,
    };
    this.chart = new ChartController({
      theme: chartTheme(params.theme, params),
      storage: passingStorage(),
      now: () => Date.now() + params.clockAhead,
    });
    this.chart.movesPrices = true;
    this.drawings = draw(this.chart);
    this.drawings.onState = (state) => tellApp('onDrawingState', state);
    this.drawings.onChange = () => this.save();
    this.chart.setOverlay(this.drawings);
    new ChartView(host, this.chart, true);
    this.load();
    this.follow();
    this.chart.state.subscribe(() => this.tellState());
    // A finger may have taken the prices in hand.
    host.addEventListener('pointerup', () => this.tellState());
    this.tellState();
  }

  updateSymbol(_: string, symbol: ChartSymbol) {
    this.symbol = symbol;
    this.load();
    this.follow();
  }

  setResolution(barTime: string, barTimeShowName: string) {
    this.symbol = { ...this.symbol, barTime, barTimeShowName };
    this.follow();
  }

  private load() {
    this.layout = readLayout(this.symbol.savedLayout);
    this.drawings.load(this.symbol.savedDrawings);
    this.applyType();
    this.applyLayout();
  }

  private follow() {
    this.feed?.close();
    this.isFailed = false;
    const { barTime, barTimeShowName, id: instId, multiplier, pricefix: precision } = this.symbol;
    const intervals = buildKlineIntervalOptions();
    const timeBar =
      intervals.find(({ key }) => key === barTimeShowName) ??
      intervals.find(({ bar }) => bar === barTime);
    if (!timeBar) return;
    this.candles = new AppCandles(multiplier);
    this.feed = new CandleFeed(this.chart, {
      supply: this.candles,
      request: {
        ...{ instId, timeBar, precision, limit: FIRST_CANDLES },
        ...{ after: null, before: null, state: 'none' },
      },
      onFailed: (isFailed) => {
        this.isFailed = isFailed;
        this.tellState();
      },
    });
  }

  setChartType(type: number) {
    this.changeLayout({ type });
  }

  changeLayout(change: Partial<ChartLayout>) {
    const { type } = this.layout;
    this.layout = readLayout({ ...this.layout, ...change });
    if (type !== this.layout.type) this.applyType();
    this.applyLayout();
    this.save();
  }

  resetTradingView() {
    this.symbol = { ...this.symbol, savedLayout: null, savedDrawings: null };
    this.load();
    this.resetToLatest();
  }

  private applyType() {
    this.chart.setType(createChartType(this.layout.type));
    this.fill();
  }

  private applyLayout() {
    const { settings } = this.chart;
    const { candle, grid, setting, ...config } = settings.config;
    const { showsGrid, showsScale, studies } = this.layout;
    const { showsCountdown: showCountDown, showsHighLow: show } = this.marks;
    settings.applyStudies(studies);
    settings.apply({
      ...config,
      main: this.studiesAt('main', setting.mainChartIndicatorMaxCount),
      sub: this.studiesAt('sub', setting.subChartIndicatorMaxCount),
      grid: { ...grid, show: showsGrid },
      setting: { ...setting, showYAxisTick: showsScale },
      candle: {
        ...candle,
        showCountDown,
        high: { ...candle.high, show },
        low: { ...candle.low, show },
      },
    });
    this.tellState();
  }

  private studiesAt(place: 'main' | 'sub', most: number) {
    const offered = offeredIndicators(place);
    const chosen = this.layout[place].flatMap((id) => offered.filter((key) => key.id === id));
    return this.showsStudies ? chosen.slice(-most) : [];
  }

  toggleAutoScale() {
    this.chart.view.toggleAutoScale();
    this.tellState();
  }

  resetToLatest() {
    this.chart.view.resetToLatest();
    this.tellState();
  }

  switchTheme(look: ChartLook, colours: ChartColours) {
    showLook(look, colours);
    this.chart.settings.applyTheme(chartTheme(look, this.params));
    this.applyLayout();
  }

  setTexts(texts: ChartTexts) {
    showTexts(texts);
    this.chart.redraw('all');
  }

  setShowCountdown(showsCountdown: boolean) {
    this.marks = { ...this.marks, showsCountdown };
    this.applyLayout();
  }

  toggleHighLowPriceLabels(showsHighLow: boolean) {
    this.marks = { ...this.marks, showsHighLow };
    this.applyLayout();
  }

  addHistoryOrders: PageCalls['addHistoryOrders'] = (orders) =>
    this.chart.setTradeMarks(orders.map(({ id, mtime, side }) => ({ id, time: mtime, side })));

  onHistoryDataReceived: PageCalls['onHistoryDataReceived'] = (reply) =>
    this.candles?.answer(reply);

  subscribeBars: PageCalls['subscribeBars'] = (bar) => this.candles?.push(bar);

  retryHistory() {
    this.feed?.retry();
  }

  async takePicture() {
    const picture = await pictureOf(this.host);
    tellApp('onPictureTaken', { picture, price: this.chart.newestPrice });
  }

  selectLineTool: PageCalls['selectLineTool'] = (tool) => this.drawings.start(tool);

  leaveLineTool() {
    this.drawings.stop();
  }

  finishLineTool() {
    this.drawings.finish();
  }

  selectShape(id: string | null) {
    this.drawings.select(id);
  }

  changeShape: PageCalls['changeShape'] = (id, change) => this.drawings.change(id, change);

  removeShape(id: string) {
    this.drawings.erase(id);
  }

  removeAllShapes() {
    this.drawings.eraseAll();
  }

  removeAllStudies() {
    this.changeLayout({ main: [], sub: [] });
  }

  removeAllShapesAndStudies() {
    this.removeAllShapes();
    this.removeAllStudies();
  }

  hideAllShapes(visible: boolean) {
    this.drawings.hide(!visible);
  }

  hideAllStudies(visible: boolean) {
    this.showsStudies = visible;
    this.applyLayout();
  }

  hideAllShapesAndStudies(visible: boolean) {
    this.hideAllShapes(visible);
    this.hideAllStudies(visible);
  }

  /** At once: the user may be gone in a moment. */
  private save() {
    const { savedAs } = this.symbol;
    const { drawings, layout } = this;
    tellApp('onAutoSaveNeeded', { savedAs, layout, drawings: drawings.all });
  }

  private tellState() {
    const { request, isInHistory, mainHeight } = this.chart.state.getState();
    const state: ChartPageState = {
      ...{ isInHistory, mainHeight, isFailed: this.isFailed, layout: this.layout },
      loading: request.state,
      isEmpty: request.before === null,
      isAutoScale: this.chart.view.priceAxis === null,
    };
    if (deepEquals(state, this.told)) return;
    this.told = state;
    tellApp('onChartState', state);
    if (state.loading === 'none') this.fill();
    if (!this.isReady && (!state.isEmpty || state.isFailed)) this.tellReady();
  }

  private tellReady() {
    this.isReady = true;
    // The candles are drawn in the next frame.
    requestAnimationFrame(() => requestAnimationFrame(() => tellApp('onChartReady', undefined)));
  }

  private fill() {
    const { candles, series, time } = this.chart;
    const { length } = candles.shown.series;
    const isFull = series.length * time.slot >= time.right - time.left;
    if (series !== candles.shown.series && !isFull && length > 0 && length < CANDLES_TO_FILL)
      askForOlder(this.chart);
  }
}
