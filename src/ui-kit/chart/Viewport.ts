import type { ChartStateStore, RedrawScope } from './ChartState';
import type { Scene } from './scene/Scene';
import type { TimeScale } from './scene/TimeScale';
import type { ManualPriceRange } from './scene/ValueScale';
import { clamp, clampToRect, type Point, type Px } from './units';

interface ChartContext {
  readonly state: ChartStateStore;
  readonly scene: Scene;
  readonly time: TimeScale;
  /** Width of the price labels along the right edge. */
  readonly priceWidth: Px;
  redraw(scope: RedrawScope): void;
}

/** Visible part of the chart: the scroll position, the price range and the crosshair. */
export class Viewport {
  offset: Px = 0;
  /** Price range that the user has set. Null while the range follows the visible candles. */
  manualPriceRange: ManualPriceRange | null = null;
  cross: Point | null = null;

  constructor(private readonly chart: ChartContext) {}

  /**
   * Scrolls the chart. A positive offset shows older candles, a negative one leaves a gap to the
   * right of the newest.
   */
  setOffset(offset: Px) {
    this.offset = this.chart.time.clampOffset(offset);
    const isScrolledBack = this.offset > 0;
    if (isScrolledBack !== this.chart.state.getState().isScrolledBack)
      this.chart.state.setState({ isScrolledBack });
    this.chart.redraw('panes');
  }

  /**
   * Scrolls to the newest candle. Leaves a gap to its right, so that the long prices of cheap coins
   * don't cover any candles.
   */
  resetChartPosition() {
    const { setting } = this.chart.state.getState().config;
    const gap = Math.max(setting.firstCandleInitOffset, this.chart.priceWidth);
    this.setOffset(this.chart.time.initialOffset(gap));
  }

  /** Scrolls to the newest candle, and lets the price range follow the visible candles again. */
  resetToLatest() {
    this.manualPriceRange = null;
    this.resetChartPosition();
  }

  /**
   * Adjusts the scroll position after new candles were added. They fill the gap at the right edge;
   * if the user has scrolled back, the visible candles don't move.
   */
  keepInPlace(added: number) {
    const shift = added * this.chart.time.slot;
    if (this.offset < 0) this.setOffset(Math.min(0, this.offset + shift));
    else if (this.offset > 0) this.setOffset(this.offset + shift);
  }

  /** Moves the price range by a vertical drag. */
  movePrices(dy: Px) {
    const { area } = this.chart.scene.main;
    const height = area.bottom - area.top;
    const range = this.fixPriceRange();
    if (!range || dy === 0 || !(height > 0)) return;
    const { max, min } = this.chart.scene.main.scale.range;
    this.setManualPriceRange({ ...range, centre: (max + min) / 2 + (dy / height) * (max - min) });
  }

  /**
   * Stretches or compresses the prices by a vertical drag. Dragging down makes the candles smaller.
   */
  stretchPrices(dy: Px) {
    const { area } = this.chart.scene.main;
    const height = area.bottom - area.top;
    const range = this.fixPriceRange();
    if (!range || dy === 0 || !(height > 0)) return;
    const factor = clamp(range.factor * Math.exp((2 * dy) / height), 0.25, 6);
    this.setManualPriceRange({ ...range, factor });
  }

  /** Switches between a fixed price range and a range that follows the visible candles. */
  toggleAutoScale() {
    if (this.manualPriceRange) this.manualPriceRange = null;
    else this.fixPriceRange();
    this.chart.redraw('panes');
  }

  /**
   * Fixes the price range at its current values, unless it is already fixed. Returns null if there
   * are no prices yet.
   */
  private fixPriceRange(): ManualPriceRange | null {
    const { max, min } = this.chart.scene.main.scale.range;
    if (!this.manualPriceRange && max > min)
      this.manualPriceRange = { centre: (max + min) / 2, span: max - min, factor: 1 };
    return this.manualPriceRange;
  }

  private setManualPriceRange(range: ManualPriceRange) {
    this.manualPriceRange = range;
    this.chart.redraw('panes');
  }

  showCross(point: Point) {
    if (!this.chart.scene.config.cross.enable) return;
    this.cross = clampToRect(this.chart.scene.rect, point);
    this.chart.redraw('cross');
  }

  clearCross() {
    if (!this.cross) return;
    this.cross = null;
    this.chart.redraw('cross');
  }
}
