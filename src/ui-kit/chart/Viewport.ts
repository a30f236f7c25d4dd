import type { ChartStateStore, Redraw } from './ChartState';
import type { Scene } from './scene/Scene';
import type { TimeScale } from './scene/TimeScale';
import type { PriceAxis } from './scene/ValueScale';
import { clamp, clampInto, type Point, type Px } from './units';

interface Surroundings {
  readonly state: ChartStateStore;
  /** Where everything stands now. */
  readonly scene: Scene;
  readonly time: TimeScale;
  /** What the prices along the right edge need. */
  readonly priceWidth: Px;
  redraw(what: Redraw): void;
}

/** Which part of the candles and prices is in view, and where the cross-hair points. */
export class Viewport {
  offset: Px = 0;
  /** Unless the user has taken it in hand, the axis follows the prices in view. */
  priceAxis: PriceAxis | null = null;
  cross: Point | null = null;

  constructor(private readonly chart: Surroundings) {}

  /** Positive to show older candles, negative for a blank right of the newest. */
  setOffset(offset: Px) {
    this.offset = this.chart.time.clampOffset(offset);
    const isInHistory = this.offset > 0;
    if (isInHistory !== this.chart.state.getState().isInHistory)
      this.chart.state.setState({ isInHistory });
    this.chart.redraw('picture');
  }

  /** The newest candles, with a blank after them: the long prices of cheap coins lie over none. */
  resetChartPosition() {
    const { setting } = this.chart.state.getState().config;
    const blank = Math.max(setting.firstCandleInitOffset, this.chart.priceWidth);
    this.setOffset(this.chart.time.firstOffset(blank));
  }

  /** Prices follow again too. */
  resetToLatest() {
    this.priceAxis = null;
    this.resetChartPosition();
  }

  /** New candles fill the blank; older ones in view stay where they are. */
  keepInPlace(added: number) {
    const shift = added * this.chart.time.slot;
    if (this.offset < 0) this.setOffset(Math.min(0, this.offset + shift));
    else if (this.offset > 0) this.setOffset(this.offset + shift);
  }

  /** Moves the prices with the finger. */
  movePrices(dy: Px) {
    const { area } = this.chart.scene.main;
    const height = area.bottom - area.top;
    const axis = this.takePriceAxis();
    if (!axis || dy === 0 || !(height > 0)) return;
    const { max, min } = this.chart.scene.main.scale.range;
    this.setPriceAxis({ ...axis, centre: (max + min) / 2 + (dy / height) * (max - min) });
  }

  /** Dragged down, the candles shrink. */
  stretchPrices(dy: Px) {
    const { area } = this.chart.scene.main;
    const height = area.bottom - area.top;
    const axis = this.takePriceAxis();
    if (!axis || dy === 0 || !(height > 0)) return;
    const factor = clamp(axis.factor * Math.exp((2 * dy) / height), 0.25, 6);
    this.setPriceAxis({ ...axis, factor });
  }

  /** Prices follow the candles in view again, or stay as they are from now on. */
  toggleAutoScale() {
    if (this.priceAxis) this.priceAxis = null;
    else this.takePriceAxis();
    this.chart.redraw('picture');
  }

  /** From now on the axis stays where it is until the user moves it. */
  private takePriceAxis(): PriceAxis | null {
    const { max, min } = this.chart.scene.main.scale.range;
    if (!this.priceAxis && max > min)
      this.priceAxis = { centre: (max + min) / 2, span: max - min, factor: 1 };
    return this.priceAxis;
  }

  private setPriceAxis(axis: PriceAxis) {
    this.priceAxis = axis;
    this.chart.redraw('picture');
  }

  showCross(point: Point) {
    if (!this.chart.scene.config.cross.enable) return;
    this.cross = clampInto(this.chart.scene.rect, point);
    this.chart.redraw('cross');
  }

  clearCross() {
    if (!this.cross) return;
    this.cross = null;
    this.chart.redraw('cross');
  }
}
