/*
 * Runs a chart on behalf of the app around it: calls from the app change the symbol, layout,
 * labels or drawings, and messages carry the results back. Changes of the layout go through
 * `changeLayout`, which validates, applies and saves them, while labels and the visibility of
 * indicators are applied without being saved. `reportState` compares the chart's state with the
 * one last sent, and also triggers the loading of further candles. The constructor creates the
 * parts in the order in which they need each other: chart, candle loader, drawings, then the saved
 * data.
 */
import { deepEquals } from '@/lib/deepEquals';
import { setNumberSymbols } from '@/lib/numbers';
import { ChartController } from '@/ui-kit/chart/ChartController';
import { ChartView } from '@/ui-kit/chart/ChartView';
import { chartToDataUrl } from '@/ui-kit/chart/chartToDataUrl';
import { createChartType } from '@/ui-kit/chart/chartTypes/createChartType';
import type { Drawings } from '@/ui-kit/chart/drawings/types';
import { offeredIndicators } from '@/ui-kit/chart/indicators/registry';
import { CandleLoader } from './CandleLoader';
import { type ChartLayout, DEFAULT_CHART_LAYOUT, readLayout } from './ChartLayout';
import { applyPageTexts, applyPageTheme } from './pageTheme';
import type {
  ChartColours,
  ChartPageState,
  ChartSymbol,
  ChartTexts,
  ChartThemeName,
  PageCalls,
  WebChartParams,
} from './protocol';
import { sendToApp } from './sendToApp';

/**
 * Returns a storage that lasts only as long as the page. The app stores everything that has to last
 * longer.
 */
function createMemoryStorage() {
  const entries = new Map<string, string>();
  return {
    read: (key: string) => entries.get(key) ?? null,
    write: (key: string, text: string) => void entries.set(key, text),
  };
}

/** Makes the chart as high as its element, instead of as high as its panes. */
const FILLS_HOST = true;

/** Chart that is controlled by the app around it. */
export class ChartPage implements Omit<PageCalls, 'receiveAppParams'> {
  private readonly chart: ChartController;
  private readonly drawings: Drawings;
  private symbol: ChartSymbol;
  private layout = DEFAULT_CHART_LAYOUT;
  /**
   * Kept apart from `layout`, because these two come from the app's own parameters and aren't part
   * of what `save` sends.
   */
  private labels = { showsCountdown: true, showsHighLow: false };
  private showsIndicators = true;
  private readonly candleLoader: CandleLoader;
  private isReady = false;
  /**
   * Last state sent to the app; null until the first report, so that one is sent in any case.
   */
  private reportedState: ChartPageState | null = null;

  constructor(
    private readonly host: HTMLElement,
    private readonly params: WebChartParams,
    createDrawings: (chart: ChartController) => Drawings,
  ) {
    setNumberSymbols({
      decimalSeparator: params.decimalSign,
      groupingSeparator: params.groupingSeparator,
    });
    applyPageTexts(params);
    this.symbol = params;
    this.labels = {
      showsCountdown: params.showCountdown,
      showsHighLow: params.highLowPriceLabelsVisible,
    };
    this.chart = new ChartController({
      theme: applyPageTheme(params.theme, params, params),
      storage: createMemoryStorage(),
      // Corrects the phone's clock: if the exchange is 2000 ms ahead, the chart's time is the
      // phone's plus 2000.
      now: () => Date.now() + params.clockAhead,
    });
    this.chart.movesPrices = true;
    this.candleLoader = new CandleLoader(this.chart, () => this.reportState());
    this.drawings = createDrawings(this.chart);
    this.drawings.onState = (state) => sendToApp('onDrawingState', state);
    this.drawings.onChange = () => this.save();
    this.chart.setOverlay(this.drawings);
    new ChartView(host, this.chart, FILLS_HOST);
    // Needs the candle loader and the drawings: `load` fills the drawings, and through
    // `applyLayout` it reports a state that includes `isFailed` of the loader.
    this.load();
    this.candleLoader.show(this.symbol);
    this.chart.state.subscribe(() => this.reportState());
    // A touch may have changed the price axis.
    host.addEventListener('pointerup', () => this.reportState());
    this.reportState();
  }

  /**
   * Stops the drawing while `this.symbol` is still the previous one, as `save` takes the storage
   * name from there. The names must also be compared before the symbol is replaced, or they would
   * always be equal.
   */
  updateSymbol(_: string, symbol: ChartSymbol) {
    // The unfinished drawing belongs to the previous symbol.
    this.drawings.stop();
    // After another page has covered the chart, the app sends the same symbol again. Keep a note
    // that the user is still typing.
    const isSame = symbol.storageName === this.symbol.storageName;
    this.symbol = symbol;
    this.load(isSame);
    this.candleLoader.show(this.symbol);
  }

  /**
   * Doesn't call `load`: `savedLayout` and `savedDrawings` are as old as the symbol, and would
   * undo what the user has changed since.
   */
  setResolution(barTime: string, barTimeShowName: string) {
    this.symbol = { ...this.symbol, barTime, barTimeShowName };
    this.candleLoader.show(this.symbol);
  }

  private load(keepsNote = false) {
    this.layout = readLayout(this.symbol.savedLayout);
    this.drawings.load(this.symbol.savedDrawings, { keepsNote });
    this.applyType();
    this.applyLayout();
  }

  setChartType(type: number) {
    this.changeLayout({ type });
  }

  /**
   * Validates the merged layout as a whole. An invalid value in `change` therefore ends up as the
   * default, not as the previous value. The chart type is set again only if its number differs.
   */
  changeLayout(change: Partial<ChartLayout>) {
    const { type } = this.layout;
    this.layout = this.limitIndicators(readLayout({ ...this.layout, ...change }));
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
    this.candleLoader.loadIfNotFull();
  }

  private applyLayout() {
    const { settings } = this.chart;
    // Takes out the three groups that are partly overridden below. The rest of the configuration
    // is passed on as it is.
    const { candle, grid, setting, ...config } = settings.config;
    const { showsGrid, showsScale, studies } = this.layout;
    const { showsCountdown: showCountDown, showsHighLow: show } = this.labels;
    settings.applyIndicatorSettings(studies);
    settings.apply({
      ...config,
      main: this.visibleIndicators('main'),
      sub: this.visibleIndicators('sub'),
      grid: { ...grid, show: showsGrid },
      setting: { ...setting, showYAxisTick: showsScale },
      candle: {
        ...candle,
        showCountDown,
        high: { ...candle.high, show },
        low: { ...candle.low, show },
      },
    });
    this.reportState();
  }

  /** Removes the indicators that were selected first if there are too many. */
  private limitIndicators(layout: ChartLayout): ChartLayout {
    // New indicators stand at the end, so the last ones are kept: with a maximum of 2, `a, b, c`
    // becomes `b, c`.
    const { setting } = this.chart.settings.config;
    return {
      ...layout,
      main: layout.main.slice(-setting.mainChartIndicatorMaxCount),
      sub: layout.sub.slice(-setting.subChartIndicatorMaxCount),
    };
  }

  private visibleIndicators(place: 'main' | 'sub') {
    const offered = offeredIndicators(place);
    // Keeps the order of selection. An ID that isn't offered is skipped here, but stays in the
    // layout.
    const selected = this.layout[place].flatMap((id) => offered.filter((key) => key.id === id));
    return this.showsIndicators ? selected : [];
  }

  toggleAutoScale() {
    this.chart.viewport.toggleAutoScale();
    this.reportState();
  }

  resetToLatest() {
    this.chart.viewport.resetToLatest();
    this.reportState();
  }

  switchTheme(theme: ChartThemeName, colours: ChartColours) {
    // The layout is applied after the theme, so that grid, labels and indicators also hold in the
    // new configuration. The screen size is still that of the first parameters.
    this.chart.settings.applyTheme(applyPageTheme(theme, colours, this.params));
    this.applyLayout();
  }

  setTexts(texts: ChartTexts) {
    applyPageTexts(texts);
    this.chart.redraw('all');
  }

  setShowCountdown(showsCountdown: boolean) {
    this.labels = { ...this.labels, showsCountdown };
    this.applyLayout();
  }

  toggleHighLowPriceLabels(showsHighLow: boolean) {
    this.labels = { ...this.labels, showsHighLow };
    this.applyLayout();
  }

  /**
   * An arrow function in a field is created before the constructor's body runs, so it may use
   * `this.chart` only when called.
   */
  addHistoryOrders: PageCalls['addHistoryOrders'] = (orders) =>
    this.chart.setTradeMarks(orders.map(({ id, mtime, side }) => ({ id, time: mtime, side })));

  onHistoryDataReceived: PageCalls['onHistoryDataReceived'] = (reply) =>
    this.candleLoader.receiveHistory(reply);

  subscribeBars: PageCalls['subscribeBars'] = (bar) => this.candleLoader.receiveLiveBar(bar);

  retryHistory() {
    this.candleLoader.retry();
  }

  async takePicture() {
    const picture = await chartToDataUrl(this.host);
    // The price is read after the picture is finished, so it is the newest one at that moment.
    sendToApp('onPictureTaken', { picture, price: this.chart.newestPrice });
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
    // Leaves `studies` alone, so an indicator that is selected again still has its parameters and
    // colours.
    this.changeLayout({ main: [], sub: [] });
  }

  removeAllShapesAndStudies() {
    // Comes first, so that the save in `removeAllStudies` no longer contains the shapes.
    this.removeAllShapes();
    this.removeAllStudies();
  }

  hideAllShapes(visible: boolean) {
    this.drawings.setHidden(!visible);
  }

  hideAllStudies(visible: boolean) {
    // The layout keeps the hidden indicators, so they are still saved and return when this is true
    // again.
    this.showsIndicators = visible;
    this.applyLayout();
  }

  hideAllShapesAndStudies(visible: boolean) {
    this.hideAllShapes(visible);
    this.hideAllStudies(visible);
  }

  /** Saves immediately, as the user may close the page at any moment. */
  private save() {
    const { storageName } = this.symbol;
    const { drawings, layout } = this;
    sendToApp('onAutoSaveNeeded', { storageName, layout, drawings: drawings.all });
  }

  private reportState() {
    const { isScrolledBack, mainHeight, request, size } = this.chart.state.getState();
    const state: ChartPageState = {
      isScrolledBack,
      mainHeight,
      height: size.height,
      isFailed: this.candleLoader.isFailed,
      layout: this.layout,
      loading: request.state,
      isEmpty: request.before === null,
      isAutoScale: this.chart.viewport.manualPriceRange === null,
    };
    // Many events end here without a change that concerns the app, and then nothing is sent.
    if (deepEquals(state, this.reportedState)) return;
    // Stored before the calls below: if loading candles changes the chart's state, this method
    // runs again and must compare with the new state.
    this.reportedState = state;
    sendToApp('onChartState', state);
    if (state.loading === 'none') this.candleLoader.loadIfNotFull();
    if (!this.isReady && (!state.isEmpty || state.isFailed)) this.reportReady();
  }

  private reportReady() {
    // Set now rather than in the callback, or another report within these two frames would
    // announce the chart twice.
    this.isReady = true;
    // The candles are painted in the next frame.
    requestAnimationFrame(() => requestAnimationFrame(() => sendToApp('onChartReady', undefined)));
  }
}
