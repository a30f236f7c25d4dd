import { watchForeground } from '@/platform/appLifecycle';
import { onEverySecond } from '@/platform/ticks';
import type { ChartController } from './ChartController';
import type { Redraw } from './ChartState';
import { listenToPointers } from './gestures/listenToPointers';
import type { PriceLabel } from './indicators/candle/paintLatestPrice';
import { Layer } from './paint/Layer';
import { paintCross } from './paint/paintCross';
import { paintGrid } from './paint/paintGrid';
import { paintPicture } from './paint/paintPicture';
import type { Scene } from './scene/Scene';
import { contains, type Point } from './units';

/** Shows a chart inside an element and draws no more than what has changed, once a frame. */
export class ChartView {
  private newestPrice: PriceLabel | null = null;
  private hadCross = false;
  private readonly grid: Layer;
  private readonly picture: Layer;
  /** Only there while the user points at something or draws. */
  private readonly front: Layer;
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
    this.front = new Layer(host);
    this.front.hide(true);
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
    return [this.grid, this.picture, this.front];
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
    const { overlay, scene, view } = this.chart;
    const changed = new Set(this.waiting);
    this.waiting.clear();
    if (changed.has('all')) this.layOut(scene);
    const hasCross = view.cross !== null;
    const hasChanged = ['all', 'candles', 'picture'].some((what) => changed.has(what as Redraw));
    if (hasChanged || hasCross !== this.hadCross)
      this.newestPrice = paintPicture(this.picture.pen, scene, { hasCross, overlay });
    this.hadCross = hasCross;
    const hasFront = overlay?.hasFront === true;
    this.front.hide(!hasCross && !hasFront);
    if (hasCross || hasFront) this.front.pen.clear();
    if (view.cross) paintCross(this.front.pen, scene, view.cross);
    if (hasFront)
      overlay.paintFront(this.front.pen, scene, [this.grid.canvas, this.picture.canvas]);
  }

  private layOut(scene: Scene) {
    const { size } = this.chart.state.getState();
    if (!this.fills) this.host.style.height = `${size.height}px`;
    for (const layer of this.layers) layer.fit(size, devicePixelRatio);
    paintGrid(this.grid.pen, scene);
  }
}
