import { deepEquals } from '@/lib/deepEquals';
import { onEverySecond } from '@/platform/ticks';
import type { ChartController } from './ChartController';
import type { Redraw } from './ChartState';
import { listenToPointers } from './gestures/listenToPointers';
import type { PriceLabel } from './indicators/candle/paintLatestPrice';
import { Layer } from './paint/Layer';
import { paintOverlay } from './paint/paintOverlay';
import { paintPicture } from './paint/paintPicture';
import type { Scene } from './scene/Scene';
import { contains, type Point } from './units';

/** Shows a chart inside an element and draws no more than what has changed, once a frame. */
export class ChartView {
  private newestPrice: PriceLabel | null = null;
  private axes: unknown = null;
  private readonly picture: Layer;
  private readonly overlay: Layer;
  private readonly waiting = new Set<Redraw>();
  private frame = 0;
  private readonly stops: (() => void)[] = [];

  constructor(
    readonly host: HTMLElement,
    readonly chart: ChartController,
    private readonly fills: boolean,
  ) {
    this.picture = new Layer(host);
    this.overlay = new Layer(host);
    chart.onRedraw = this.schedule;
    this.measure();
    this.watch();
    this.schedule('all');
    this.draw();
  }

  close() {
    for (const stop of this.stops) stop();
    cancelAnimationFrame(this.frame);
    // Another place may show the chart already.
    if (this.chart.onRedraw === this.schedule) this.chart.onRedraw = () => {};
    this.chart.settings.save();
    this.picture.remove();
    this.overlay.remove();
  }

  /** A tap there leads back to the newest candle. */
  isWayBack(point: Point): boolean {
    return this.newestPrice?.isWayBack === true && contains(this.newestPrice.rect, point);
  }

  private watch() {
    const size = new ResizeObserver(() => this.measure());
    size.observe(this.host);
    const onFonts = () => {
      for (const layer of [this.picture, this.overlay]) layer.forgetFonts();
      this.schedule('all');
    };
    document.fonts.addEventListener('loadingdone', onFonts);
    this.stops.push(
      listenToPointers(this),
      () => size.disconnect(),
      () => document.fonts.removeEventListener('loadingdone', onFonts),
      onEverySecond(() => this.countDown()),
    );
  }

  private measure() {
    const { clientHeight: height, clientWidth: width } = this.host;
    if (this.fills) this.chart.setCanvasSize({ width, height });
    else this.chart.setChartWidth(width);
  }

  private countDown() {
    const { candles, config, end } = this.chart.scene;
    const { latest, showCountDown } = config.candle;
    const isShown = latest.show && showCountDown && end === candles.length && end > 0;
    if (isShown) this.chart.redraw('picture');
  }

  private readonly schedule = (what: Redraw) => {
    this.waiting.add(what);
    this.frame ||= requestAnimationFrame(() => this.draw());
  };

  private draw() {
    cancelAnimationFrame(this.frame);
    this.frame = 0;
    const { scene, state, view } = this.chart;
    const { size } = state.getState();
    const { picture, overlay, waiting } = this;
    let isOverlayOld = waiting.has('cross') || waiting.has('all') || view.cross !== null;
    if (!this.fills) this.host.style.height = `${size.height}px`;
    for (const layer of [picture, overlay]) layer.fit(size, devicePixelRatio);
    if (waiting.has('picture') || waiting.has('all')) {
      this.newestPrice = paintPicture(picture.pen, scene);
      isOverlayOld = this.haveAxesMoved(scene) || isOverlayOld;
    }
    waiting.clear();
    const taken = this.newestPrice?.rect ?? null;
    if (isOverlayOld) paintOverlay(overlay.pen, scene, taken, view.cross);
  }

  /** Mostly they stand still while the candles pass. */
  private haveAxesMoved({ main, sub }: Scene): boolean {
    const axes = [this.newestPrice?.rect, ...[main, ...sub].map(({ scale }) => scale.range)];
    const haveMoved = !deepEquals(axes, this.axes);
    this.axes = axes;
    return haveMoved;
  }
}
