import type { ChartController } from '../ChartController';
import type { ScalePosition } from '../config/gestureConfigCodec';
import { candleSpacing } from '../scene/TimeScale';
import { clamp, type Px } from '../units';

const MIN_CANDLE_WIDTH: Px = 2;

/**
 * Returns which part of the chart stays in place while zooming: an edge if the fingers are near it.
 */
export function zoomAnchorAt({ scene }: ChartController, x: Px): Exclude<ScalePosition, 'auto'> {
  const { scalePosition } = scene.config.gesture;
  if (scalePosition !== 'auto') return scalePosition;
  const third = (scene.rect.right - scene.rect.left) / 3;
  if (x < third) return 'left';
  return x > 2 * third ? 'right' : 'middle';
}

export interface Zoom {
  readonly anchor: Exclude<ScalePosition, 'auto'>;
  /** Midpoint between the fingers, or the position of the mouse. */
  readonly x: Px;
}

/** Changes the width of the candles. The part of the chart at the anchor stays in place. */
export function zoomCandles(chart: ChartController, change: Px, { anchor, x }: Zoom) {
  const { settings, time } = chart;
  const { setting } = settings.config;
  const { candleMaxWidth, candleWidth, pixel } = setting;
  const minWidth = Math.max(pixel, MIN_CANDLE_WIDTH);
  const width = clamp(candleWidth + change, Math.min(minWidth, candleWidth), candleMaxWidth);
  if (width === candleWidth) return;
  const ratio = (width + candleSpacing(setting)) / time.slot;
  const fromRight = { left: time.right - time.left, middle: time.right - x, right: 0 }[anchor];
  const { offset } = chart.viewport;
  // An offset below 0 is the width of the gap to the right of the newest candle.
  const keepsGap = anchor === 'right' && offset <= 0;
  settings.changeWithoutSaving({ candleWidth: width });
  chart.viewport.setOffset(keepsGap ? offset : ratio * (fromRight + offset) - fromRight);
}

/**
 * Requests older candles before the oldest one becomes visible. `distance` is how far a fling is
 * going to scroll.
 */
export function loadOlderIfNear(chart: ChartController, distance: Px = 0) {
  const { settings, time } = chart;
  const { loadMoreWhenNoEnoughCandles, loadMoreWhenNoEnoughDistance } = settings.config.gesture;
  const threshold = loadMoreWhenNoEnoughDistance ?? loadMoreWhenNoEnoughCandles * time.slot;
  const hiddenWidth = time.hiddenOlder - distance;
  const state = hiddenWidth <= 0 ? 'loadingMore' : hiddenWidth < threshold ? 'loadMore' : 'none';
  void chart.candles.loadOlderIfNeeded(state, chart.loadOlder);
}
