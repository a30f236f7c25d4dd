/*
 * Connects a `ChartController` to three stacked canvases inside a host element. Size, font and
 * countdown events go to the controller or straight to `schedule`, which collects scopes until
 * `draw` reads the controller's scene and paints the affected layers. The view keeps little state
 * of its own: the pending scopes, and what the last painting of the panes left behind. `close` has
 * to be called when the element goes away, because it ends the subscriptions and saves the
 * settings.
 */
import { watchForeground } from '@/platform/appLifecycle';
import { onEverySecond } from '@/platform/ticks';
import type { ChartController } from './ChartController';
import type { RedrawScope } from './ChartState';
import { listenToPointers } from './gestures/listenToPointers';
import type { PriceLabel } from './indicators/candle/paintLatestPrice';
import { CanvasLayer } from './paint/CanvasLayer';
import { paintChartContent } from './paint/paintChartContent';
import { paintCross } from './paint/paintCross';
import { paintGrid } from './paint/paintGrid';
import type { Scene } from './scene/Scene';
import { containsPoint, type Point } from './units';

/**
 * Displays a chart inside an element. Repaints at most once per frame, and only the layers that
 * have changed.
 */
export class ChartView {
  /**
   * Comes from the last painting of the panes, so taps are tested against the label that is on the
   * screen.
   */
  private latestPriceLabel: PriceLabel | null = null;
  private hadCross = false;
  private readonly grid: CanvasLayer;
  /** Everything except the grid and the crosshair. */
  private readonly panes: CanvasLayer;
  /** Hidden unless the crosshair is shown or the overlay has something to paint in front. */
  private readonly front: CanvasLayer;
  private readonly pendingScopes = new Set<RedrawScope>();
  private frame = 0;
  private readonly stops: (() => void)[] = [];

  constructor(
    readonly host: HTMLElement,
    readonly chart: ChartController,
    private readonly fills: boolean,
  ) {
    this.grid = new CanvasLayer(host);
    this.panes = new CanvasLayer(host);
    this.front = new CanvasLayer(host);
    this.front.setHidden(true);
    chart.onRedraw = this.schedule;
    this.measure();
    this.watch();
    // `measure` requests no repaint if the element is still too small or its width is already
    // stored, so the first layout is requested here in any case.
    this.schedule('all');
    this.draw();
  }

  close() {
    for (const stop of this.stops) stop();
    cancelAnimationFrame(this.frame);
    // Another view may already display the same chart.
    if (this.chart.onRedraw === this.schedule) this.chart.onRedraw = () => {};
    this.chart.settings.save();
    for (const layer of this.layers) layer.remove();
  }

  private get layers(): CanvasLayer[] {
    return [this.grid, this.panes, this.front];
  }

  /**
   * Returns whether the point is on the price label that scrolls back to the newest candle when
   * tapped.
   */
  isScrollToLatestLabel(point: Point): boolean {
    return (
      this.latestPriceLabel?.scrollsToLatest === true &&
      containsPoint(this.latestPriceLabel.rect, point)
    );
  }

  private watch() {
    const resizeObserver = new ResizeObserver(() => this.measure());
    resizeObserver.observe(this.host);
    const onFontsLoaded = () => {
      // Calls `schedule` directly, which keeps the controller's cached scene: only the canvases
      // are painted again.
      for (const layer of this.layers) layer.forgetFonts();
      this.schedule('all');
    };
    document.fonts.addEventListener('loadingdone', onFontsLoaded);
    this.stops.push(
      listenToPointers(this),
      () => resizeObserver.disconnect(),
      () => document.fonts.removeEventListener('loadingdone', onFontsLoaded),
      onEverySecond(() => this.updateCountdown()),
      // The system can end an app in the background without notice.
      watchForeground((foreground) => foreground || this.chart.settings.save()),
    );
  }

  private measure() {
    const { clientHeight: height, clientWidth: width } = this.host;
    if (this.fills) this.chart.setCanvasSize({ width, height });
    else this.chart.setChartWidth(width);
  }

  private updateCountdown() {
    const { candles, config, end } = this.chart.scene;
    const { latest, showCountDown } = config.candle;
    // With 500 candles, an `end` of 500 repaints, but 480 doesn't, as the newest candle is out of
    // view. Without candles, `end` equals the length too, hence the check for 0.
    const isShown = latest.show && showCountDown && end === candles.length && end > 0;
    if (isShown) this.chart.redraw('panes');
  }

  /**
   * An arrow function in a field, so that `close` can compare it with `onRedraw` by identity.
   */
  private readonly schedule = (scope: RedrawScope) => {
    this.pendingScopes.add(scope);
    this.frame ||= requestAnimationFrame(() => this.draw());
  };

  private draw() {
    this.frame = 0;
    const { overlay, scene, viewport } = this.chart;
    // Copied and cleared before painting, so that a scope added meanwhile is kept for the next
    // frame.
    const changed = new Set(this.pendingScopes);
    this.pendingScopes.clear();
    if (changed.has('all')) this.layOut(scene);
    const hasCross = viewport.cross !== null;
    const hasChanged = ['all', 'candles', 'panes'].some((scope) =>
      changed.has(scope as RedrawScope),
    );
    // Moving the crosshair leaves the panes as they are. They are repainted only when it appears
    // or disappears, since their content depends on `hasCross`.
    if (hasChanged || hasCross !== this.hadCross)
      this.latestPriceLabel = paintChartContent(this.panes.pen, scene, { hasCross, overlay });
    this.hadCross = hasCross;
    const hasFront = overlay?.hasFront === true;
    this.front.setHidden(!hasCross && !hasFront);
    if (hasCross || hasFront) this.front.pen.clear();
    if (viewport.cross) paintCross(this.front.pen, scene, viewport.cross);
    // Comes last because the overlay is handed the other canvases, which must already show this
    // frame.
    if (hasFront) overlay.paintFront(this.front.pen, scene, [this.grid.canvas, this.panes.canvas]);
  }

  private layOut(scene: Scene) {
    const { size } = this.chart.state.getState();
    if (!this.fills) this.host.style.height = `${size.height}px`;
    for (const layer of this.layers) layer.fit(size, devicePixelRatio);
    paintGrid(this.grid.pen, scene);
  }
}
