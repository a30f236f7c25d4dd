import { deepEquals } from '@/lib/deepEquals';
import { watchForeground } from '@/platform/appLifecycle';
import { onEverySecond } from '@/platform/ticks';
import type { ChartController } from './ChartController';
import type { Redraw } from './ChartState';
import { listenToPointers } from './gestures/listenToPointers';
import type { PriceLabel } from './indicators/candle/paintLatestPrice';
import { Layer } from './paint/Layer';
import { paintGrid } from './paint/paintGrid';
import { paintOverlay } from './paint/paintOverlay';
import { paintPicture } from './paint/paintPicture';
import type { Scene } from './scene/Scene';
import { contains, type Point } from './units';

/** Shows a chart inside an element and draws no more than what has changed, once a frame. */
export class ChartView {
  private newestPrice: PriceLabel | null = null;
  private axes: unknown = null;
  private readonly grid: Layer;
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
    this.grid = new Layer(host);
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
    for (const layer of this.layers) layer.remove();
  }

  private get layers(): Layer[] {
    return [this.grid, this.picture, this.overlay];
  }

  /** A tap there leads back to the newest candle. */
  isWayBack(point: Point): boolean {
    return this.newestPrice?.isWayBack === true && contains(this.newestPrice.rect, point);
  }

  private watch() {
    const size = new ResizeObserver(() => this.measure());
    size.observe(this.host);
    const onFonts = () => {
      for (const layer of this.layers) layer.forgetFonts();
      this.schedule('all');
    };
    document.fonts.addEventListener('loadingdone', onFonts);
    this.stops.push(
      listenToPointers(this),
      () => size.disconnect(),
      () => document.fonts.removeEventListener('loadingdone', onFonts),
      onEverySecond(() => this.countDown()),
      // An app in the background may be ended without another word.
      watchForeground((foreground) => foreground || this.chart.settings.save()),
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
    this.frame = 0;
    const { scene, view } = this.chart;
    const changed = new Set(this.waiting);
    this.waiting.clear();
    if (changed.has('all')) this.layOut(scene);
    const hasNewCandles = changed.has('all') || changed.has('candles');
    let isOverlayOld = hasNewCandles || changed.has('cross') || view.cross !== null;
    if (hasNewCandles || changed.has('picture')) {
      this.newestPrice = paintPicture(this.picture.pen, scene);
      isOverlayOld = this.haveAxesMoved(scene) || isOverlayOld;
    }
    const taken = this.newestPrice?.rect ?? null;
    if (isOverlayOld) paintOverlay(this.overlay.pen, scene, taken, view.cross);
  }

  private layOut(scene: Scene) {
    const { size } = this.chart.state.getState();
    if (!this.fills) this.host.style.height = `${size.height}px`;
    for (const layer of this.layers) layer.fit(size, devicePixelRatio);
    paintGrid(this.grid.pen, scene);
  }

  /** Mostly they stand still while the candles pass. */
  private haveAxesMoved({ main, sub }: Scene): boolean {
    const axes = [this.newestPrice?.rect, ...[main, ...sub].map(({ scale }) => scale.range)];
    const haveMoved = !deepEquals(axes, this.axes);
    this.axes = axes;
    return haveMoved;
  }
}
