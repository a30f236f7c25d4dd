import { createStore } from 'zustand/vanilla';
import { deepEquals } from '@/lib/deepEquals';
import { ChartConfigManager } from './ChartConfigManager';
import type { ChartOverlay } from './ChartOverlay';
import type { ChartState, ChartStateStore, RedrawScope } from './ChartState';
import type { TradeMark } from './candles/CandleModel';
import type { CandleSeries } from './candles/CandleSeries';
import { CandleStore, type CandleUpdate, type LoadOlderCandles } from './candles/CandleStore';
import type { ChartType } from './chartTypes/ChartType';
import type { ChartTheme } from './config/ChartTheme';
import { type ChartStorage, loadChartConfig } from './config/storedConfig';
import { formatNumberText } from './numberText';
import { buildScene, heightBelowMain, paneHeights } from './scene/buildScene';
import type { Scene } from './scene/Scene';
import { TimeScale } from './scene/TimeScale';
import type { Millis, Px, Size } from './units';
import { Viewport } from './Viewport';

export interface ChartOptions {
  readonly theme: ChartTheme;
  readonly storage: ChartStorage;
  /** Returns the time of the exchange. Defaults to the clock of the device. */
  readonly now?: () => Millis;
}

/** Width of a bold digit, as a fraction of the font size. */
const DIGIT_WIDTH = 0.65;

/** Size that is assumed until the element has been measured. */
const INITIAL_SIZE: Size = { width: 375, height: 360 };

/**
 * State of a chart, independent of its canvas: the candles, the user's settings and the visible
 * part. Everything that is painted is derived from `scene`.
 */
export class ChartController {
  readonly state: ChartStateStore;
  readonly candles: CandleStore;
  readonly settings: ChartConfigManager;
  readonly viewport: Viewport;
  /**
   * Loads the page of candles before the oldest loaded one. Called when the user scrolls near it.
   */
  loadOlder: LoadOlderCandles | null = null;
  /** Whether dragging the candles also moves the prices, as on an enlarged chart. */
  movesPrices = false;
  /** Called whenever something has to be repainted. */
  onRedraw: (scope: RedrawScope) => void = () => {};
  overlay: ChartOverlay | null = null;

  private type: ChartType | null = null;
  private cachedScene: Scene | null = null;
  private tradeMarks: readonly TradeMark[] = [];
  /**
   * Whether the newest loaded candle is up to date. If it isn't, its price must not be shown as the
   * latest.
   */
  private isLive = true;
  /** Size of the area that the chart fills. Null if the panes determine the height. */
  private canvasSize: Size | null = null;
  private temporaryHeight: Px | null = null;

  constructor(private readonly options: ChartOptions) {
    const { storage, theme } = options;
    this.candles = new CandleStore(
      (change) => this.onCandles(change),
      (request) => this.state.setState({ request }),
    );
    this.state = createStore<ChartState>(() => ({
      config: loadChartConfig(storage, theme),
      request: this.candles.request,
      size: INITIAL_SIZE,
      mainHeight: INITIAL_SIZE.height,
      isScrolledBack: false,
    }));
    this.settings = new ChartConfigManager(
      {
        state: this.state,
        storage,
        candles: () => this.series,
        redraw: (scope) => (scope === 'all' ? this.relayout() : this.redraw(scope)),
      },
      theme,
    );
    this.viewport = new Viewport(this);
    this.relayout();
  }

  /**
   * Candles that are painted: the market's candles, or what the chart type derives from them, such
   * as bricks.
   */
  get series(): CandleSeries {
    return this.type?.derivation?.series ?? this.candles.displayed.series;
  }

  /** Positions and values of everything that is painted. Cached until the next change. */
  get scene(): Scene {
    this.cachedScene ??= buildScene({
      request: this.candles.displayed.request,
      candles: this.series,
      market: this.candles.displayed.series,
      config: this.settings.config,
      indicators: this.settings.indicators,
      time: this.time,
      manualPriceRange: this.viewport.manualPriceRange,
      tradeMarks: this.tradeMarks,
      isLive: this.isLive,
      size: this.state.getState().size,
      now: (this.options.now ?? Date.now)(),
    });
    return this.cachedScene;
  }

  /** Horizontal positions of the candles. Available without building the whole scene. */
  get time(): TimeScale {
    const { size } = this.state.getState();
    const { length } = this.series;
    return new TimeScale(this.settings.config.setting, length, 0, size.width, this.viewport.offset);
  }

  get priceWidth(): Px {
    const { candle } = this.settings.config;
    const { request, series } = this.candles.displayed;
    const price = formatNumberText(series.newest?.close, request.precision, { thousands: true });
    const digitWidth = DIGIT_WIDTH * (candle.latest.text.style.fontSize ?? 0);
    return price.length * digitWidth + 3 * candle.latest.spacing;
  }

  redraw(scope: RedrawScope) {
    if (scope !== 'cross') this.cachedScene = null;
    this.onRedraw(scope);
  }

  setOverlay(overlay: ChartOverlay | null) {
    this.overlay = overlay;
    this.redraw('panes');
  }

  /** Sets the size of the candle pane. The panes below it are added to the height of the chart. */
  setMainSize(size: Size) {
    const { height, width } = size;
    const { mainRect } = this.settings.config.setting;
    if (!this.isUsable(size)) return;
    if (width === mainRect.right && height === mainRect.bottom) return;
    this.settings.changeWithoutSaving({
      mainRect: { left: 0, top: 0, right: width, bottom: height },
    });
    this.relayout();
  }

  /**
   * Temporarily overrides the height that the user has set for the candle pane. Null restores it.
   */
  overrideHeight(height: Px | null) {
    if (height !== null && height < this.settings.config.setting.mainMinSize.height) return;
    this.temporaryHeight = height;
    this.relayout();
  }

  /** Sets the width of a chart whose height is determined by its panes. Reverts `setCanvasSize`. */
  setChartWidth(width: Px) {
    const hadCanvasSize = this.canvasSize !== null;
    this.canvasSize = null;
    this.setMainSize({ width, height: this.savedHeight });
    if (hadCanvasSize) this.relayout();
  }

  /** Height that the user has set for the candle pane. */
  get savedHeight(): Px {
    return this.settings.config.setting.mainRect.bottom || INITIAL_SIZE.height;
  }

  /**
   * Fits the chart into an area of fixed size. The candle pane takes the height that the other
   * panes leave.
   */
  setCanvasSize(size: Size) {
    if (!this.isUsable(size)) return;
    this.canvasSize = size;
    this.relayout();
  }

  /**
   * Returns whether the size is large enough for a chart. Elements that are hidden or just opening
   * have no size yet.
   */
  private isUsable({ height, width }: Size): boolean {
    const { mainMinSize } = this.settings.config.setting;
    return width >= mainMinSize.width && height >= mainMinSize.height;
  }

  private relayout() {
    const { right } = this.settings.config.setting.mainRect;
    const { indicators } = this.settings;
    const size = this.canvasSize ?? {
      width: right || INITIAL_SIZE.width,
      height: (this.temporaryHeight ?? this.savedHeight) + heightBelowMain(indicators),
    };
    const mainHeight = paneHeights(indicators, size.height).main;
    const previous = this.state.getState();
    if (!deepEquals(size, previous.size) || mainHeight !== previous.mainHeight)
      this.state.setState({ mainHeight, size });
    this.redraw('all');
    if (size.width !== previous.size.width && !previous.isScrolledBack)
      this.viewport.resetChartPosition();
  }

  setType(type: ChartType) {
    const { length } = this.series;
    const { request, series } = this.candles.displayed;
    this.type = type;
    type.derivation?.update(series, 0, { request, isNewSeries: true });
    this.settings.setCandleSpec(type.spec);
    // The new candles, such as bricks, don't correspond to the previous ones, so the scroll
    // position no longer applies.
    if (this.series.length !== length) this.viewport.resetToLatest();
  }

  private onCandles(change: CandleUpdate) {
    const { added, from, isNewSeries } = this.type?.derivation ? this.derive(change) : change;
    const { series } = this;
    for (const indicator of Object.values(this.settings.indicators).flat())
      indicator.update(series, from);
    this.redraw('candles');
    if (isNewSeries) {
      this.viewport.clearCross();
      this.viewport.resetToLatest();
    } else if (added > 0) this.viewport.keepInPlace(added);
    // Before the history arrived, there were only a few live candles, at the left edge of the
    // chart.
    else if (this.viewport.offset < this.time.minOffset) this.viewport.resetChartPosition();
  }

  private derive({ from, isNewSeries }: CandleUpdate): CandleUpdate {
    const { request, series } = this.candles.displayed;
    const newest = this.series.newest?.time;
    const changed =
      this.type?.derivation?.update(series, isNewSeries ? 0 : from, { request, isNewSeries }) ??
      from;
    const added =
      newest === undefined ? 0 : this.series.length - this.series.firstAtOrAfter(newest + 1);
    return { added, from: changed, isNewSeries };
  }

  /** Latest price, as displayed on the chart. Null if it isn't known. */
  get newestPrice(): string | null {
    return (this.isLive && this.candles.displayed.series.newest?.close) || null;
  }

  /** Sets whether the newest loaded candle is up to date with the market. */
  setLive(isLive: boolean) {
    if (isLive === this.isLive) return;
    this.isLive = isLive;
    this.redraw('panes');
  }

  /** Marks the user's filled orders on the candles. */
  setTradeMarks(marks: readonly TradeMark[]) {
    this.tradeMarks = marks;
    this.redraw('panes');
  }
}
