import { createStore } from 'zustand/vanilla';
import { deepEquals } from '@/lib/deepEquals';
import { ChartConfigManager } from './ChartConfigManager';
import type { ChartOverlay } from './ChartOverlay';
import type { ChartState, ChartStateStore, Redraw } from './ChartState';
import type { TradeMark } from './candles/CandleModel';
import type { CandleSeries } from './candles/CandleSeries';
import { type CandleChange, CandleStore, type LoadOlderCandles } from './candles/CandleStore';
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
  /** The exchange's clock, where it is known. */
  readonly now?: () => Millis;
}

/** Of a bold figure, as a part of its size. */
const FIGURE_WIDTH = 0.65;

/** On a screen that hasn't been measured yet. */
const FIRST_SIZE: Size = { width: 375, height: 360 };

/**
 * A chart without its screen: the candles held, what the user has chosen and the part in view.
 * Everything that is drawn follows from the scene.
 */
export class ChartController {
  readonly state: ChartStateStore;
  readonly candles: CandleStore;
  readonly settings: ChartConfigManager;
  readonly view: Viewport;
  /** Asked for the page before the oldest candle when the user comes near it. */
  loadOlder: LoadOlderCandles | null = null;
  /** A finger on the candles moves the prices too, as on an enlarged chart. */
  movesPrices = false;
  /** Called whenever something has to be drawn anew. */
  onRedraw: (what: Redraw) => void = () => {};
  overlay: ChartOverlay | null = null;

  private type: ChartType | null = null;
  private built: Scene | null = null;
  private tradeMarks: readonly TradeMark[] = [];
  /** Otherwise the newest candle held is an old one, whose price nobody should take for the last. */
  private isLive = true;
  /** While the chart fills a place of a given size. */
  private room: Size | null = null;
  private passingHeight: Px | null = null;

  constructor(private readonly options: ChartOptions) {
    const { storage, theme } = options;
    this.candles = new CandleStore(
      (change) => this.onCandles(change),
      (request) => this.state.setState({ request }),
    );
    this.state = createStore<ChartState>(() => ({
      config: loadChartConfig(storage, theme),
      request: this.candles.request,
      size: FIRST_SIZE,
      mainHeight: FIRST_SIZE.height,
      isInHistory: false,
    }));
    this.settings = new ChartConfigManager(
      {
        state: this.state,
        storage,
        candles: () => this.series,
        redraw: (what) => (what === 'all' ? this.relayout() : this.redraw(what)),
      },
      theme,
    );
    this.view = new Viewport(this);
    this.relayout();
  }

  /** What is drawn: the market's candles, or what the chart type makes of them. */
  get series(): CandleSeries {
    return this.type?.derivation?.series ?? this.candles.shown.series;
  }

  /** Where everything stands now. */
  get scene(): Scene {
    this.built ??= buildScene({
      request: this.candles.shown.request,
      candles: this.series,
      market: this.candles.shown.series,
      config: this.settings.config,
      indicators: this.settings.indicators,
      time: this.time,
      priceAxis: this.view.priceAxis,
      tradeMarks: this.tradeMarks,
      isLive: this.isLive,
      size: this.state.getState().size,
      now: (this.options.now ?? Date.now)(),
    });
    return this.built;
  }

  /** Where the candles stand; known without looking at their prices. */
  get time(): TimeScale {
    const { size } = this.state.getState();
    const { length } = this.series;
    return new TimeScale(this.settings.config.setting, length, 0, size.width, this.view.offset);
  }

  get priceWidth(): Px {
    const { candle } = this.settings.config;
    const { request, series } = this.candles.shown;
    const price = formatNumberText(series.newest?.close, request.precision, { thousands: true });
    const figure = FIGURE_WIDTH * (candle.latest.text.style.fontSize ?? 0);
    return price.length * figure + 3 * candle.latest.spacing;
  }

  redraw(what: Redraw) {
    if (what !== 'cross') this.built = null;
    this.onRedraw(what);
  }

  setOverlay(overlay: ChartOverlay | null) {
    this.overlay = overlay;
    this.redraw('picture');
  }

  /** The height of the candles' own pane; the chart is as much higher as what stands below. */
  setMainSize(size: Size) {
    const { height, width } = size;
    const { mainRect } = this.settings.config.setting;
    if (!this.isUsable(size)) return;
    if (width === mainRect.right && height === mainRect.bottom) return;
    this.settings.adjust({ mainRect: { left: 0, top: 0, right: width, bottom: height } });
    this.relayout();
  }

  /** For a while, instead of the height that the user has set; null gives that one back. */
  setPassingHeight(height: Px | null) {
    if (height !== null && height < this.settings.config.setting.mainMinSize.height) return;
    this.passingHeight = height;
    this.relayout();
  }

  /** As high as its panes, after it may have filled another place. */
  setChartWidth(width: Px) {
    const hasFilled = this.room !== null;
    this.room = null;
    this.setMainSize({ width, height: this.usualHeight });
    if (hasFilled) this.relayout();
  }

  /** Of the candles' own pane, as the user has set it. */
  get usualHeight(): Px {
    return this.settings.config.setting.mainRect.bottom || FIRST_SIZE.height;
  }

  /** Fills a place of fixed size, the candles taking what the other panes leave. */
  setCanvasSize(size: Size) {
    if (!this.isUsable(size)) return;
    this.room = size;
    this.relayout();
  }

  /** A place that is hidden or only just opening has no size yet. */
  private isUsable({ height, width }: Size): boolean {
    const { mainMinSize } = this.settings.config.setting;
    return width >= mainMinSize.width && height >= mainMinSize.height;
  }

  private relayout() {
    const { right } = this.settings.config.setting.mainRect;
    const { indicators } = this.settings;
    const size = this.room ?? {
      width: right || FIRST_SIZE.width,
      height: (this.passingHeight ?? this.usualHeight) + heightBelowMain(indicators),
    };
    const mainHeight = paneHeights(indicators, size.height).main;
    const known = this.state.getState();
    if (!deepEquals(size, known.size) || mainHeight !== known.mainHeight)
      this.state.setState({ mainHeight, size });
    this.redraw('all');
    if (size.width !== known.size.width && !known.isInHistory) this.view.resetChartPosition();
  }

  setType(type: ChartType) {
    const { length } = this.series;
    const { request, series } = this.candles.shown;
    this.type = type;
    type.derivation?.update(series, 0, { request, isAnother: true });
    this.settings.drawBy(type.spec);
    // Bricks and columns are others than the candles that stood there.
    if (this.series.length !== length) this.view.resetToLatest();
  }

  private onCandles(change: CandleChange) {
    const { added, from, isAnother } = this.type?.derivation ? this.derive(change) : change;
    const { series } = this;
    for (const indicator of Object.values(this.settings.indicators).flat())
      indicator.update(series, from);
    this.redraw('candles');
    if (isAnother) {
      this.view.clearCross();
      this.view.resetToLatest();
    } else if (added > 0) this.view.keepInPlace(added);
    // A few live candles stood at the left edge until their history came.
    else if (this.view.offset < this.time.minOffset) this.view.resetChartPosition();
  }

  private derive({ from, isAnother }: CandleChange): CandleChange {
    const { request, series } = this.candles.shown;
    const newest = this.series.newest?.time;
    const changed =
      this.type?.derivation?.update(series, isAnother ? 0 : from, { request, isAnother }) ?? from;
    const added =
      newest === undefined ? 0 : this.series.length - this.series.firstAtOrAfter(newest + 1);
    return { added, from: changed, isAnother };
  }

  /** As the chart shows it; null while none is known. */
  get newestPrice(): string | null {
    return (this.isLive && this.candles.shown.series.newest?.close) || null;
  }

  /** Whether the newest candle held is also the market's. */
  setLive(isLive: boolean) {
    if (isLive === this.isLive) return;
    this.isLive = isLive;
    this.redraw('picture');
  }

  /** The user's filled orders. */
  setTradeMarks(marks: readonly TradeMark[]) {
    this.tradeMarks = marks;
    this.redraw('picture');
  }
}
