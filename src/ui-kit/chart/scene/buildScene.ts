import type { Indicator } from '../indicators/Indicator';
import { NO_INDICATORS, type ShownIndicators } from '../indicators/shownIndicators';
import { clamp, type Px, type Rect, type Size } from '../units';
import type { Pane, Scene } from './Scene';
import { type ManualPriceRange, type ValueRange, ValueScale, widenByValue } from './ValueScale';

export interface SceneSource
  extends Pick<
    Scene,
    | 'config'
    | 'request'
    | 'candles'
    | 'market'
    | 'time'
    | 'manualPriceRange'
    | 'tradeMarks'
    | 'isLive'
    | 'now'
  > {
  readonly size: Size;
  readonly indicators: ShownIndicators;
}

export const LEGEND_ROW_HEIGHT: Px = 12;

const MIN_MAIN_HEIGHT: Px = 150;

const heightOf = (indicators: readonly Indicator[]): Px =>
  indicators.reduce((sum, { config }) => sum + config.height, 0);

export const heightBelowMain = ({ sub, time }: ShownIndicators): Px => heightOf([...time, ...sub]);

/**
 * Returns the height of the candle pane, and the factor by which the panes of indicators shrink.
 * They shrink if the candles would otherwise have less than `MIN_MAIN_HEIGHT`, or less than half
 * of a low chart.
 */
export function paneHeights({ sub, time }: ShownIndicators, height: Px) {
  const free = height - heightOf(time) - Math.min(MIN_MAIN_HEIGHT, height / 2);
  const share = Math.min(free / heightOf(sub), 1);
  return { main: height - heightOf(time) - share * heightOf(sub), share };
}

export function buildScene(source: SceneSource): Scene {
  const { indicators, size } = source;
  const visible = source.time.visible;
  const { main, share } = paneHeights(indicators, size.height);
  let top: Px = main;
  const nextPaneRect = (height: Px): Rect => {
    top += height;
    return { left: 0, top: top - height, right: size.width, bottom: top };
  };
  const mainRect = { left: 0, top: 0, right: size.width, bottom: top };
  return {
    ...source,
    ...visible,
    rect: { left: 0, top: 0, right: size.width, bottom: size.height },
    main: mainPane(source, mainRect, visible),
    sub: [
      ...indicators.time.map((axis) => subPane(axis, nextPaneRect(axis.config.height), visible)),
      ...indicators.sub.map((indicator) =>
        subPane(indicator, nextPaneRect(indicator.config.height * share), visible),
      ),
    ],
  };
}

type VisibleCandles = Pick<Scene, 'first' | 'end'>;

function mainPane(source: SceneSource, rect: Rect, visible: VisibleCandles): Pane {
  const { config, indicators, request } = source;
  const { bottom, left, right, top } = config.setting.mainPadding;
  // The line of closing prices is shown without indicators and trade marks.
  const { main, trade } = request.timeBar.intraDay ? NO_INDICATORS : indicators;
  const legend = config.setting.mainDrawBelowTipsArea ? main.length * LEGEND_ROW_HEIGHT : 0;
  const area = {
    left: rect.left + left,
    top: rect.top + top + legend,
    right: rect.right - right,
    bottom: rect.bottom - bottom,
  };
  const priceIndicators = [...indicators.candle, ...main];
  const visibleRange = rangeOf(priceIndicators, visible);
  const range = source.manualPriceRange
    ? limitManualRange(source.manualPriceRange, visibleRange)
    : priceRange(source, visibleRange);
  return {
    rect,
    area,
    scale: new ValueScale(range, area.top, area.bottom),
    indicators: [...priceIndicators, ...trade],
  };
}

function subPane(indicator: Indicator, rect: Rect, visible: VisibleCandles): Pane {
  const { height, padding } = indicator.config;
  const share = (rect.bottom - rect.top) / height;
  const area = {
    ...rect,
    top: rect.top + padding.top * share,
    bottom: rect.bottom - padding.bottom * share,
  };
  const { max, min } = rangeOf([indicator], visible);
  // If the value never changes, the range from 0 to twice the value puts it in the middle.
  const range = min < max ? { min, max } : { min: Math.min(0, 2 * min), max: Math.max(0, 2 * max) };
  const scale = new ValueScale(range, area.top, area.bottom);
  return { rect, area, scale, indicators: [indicator] };
}

function rangeOf(indicators: readonly Indicator[], { end, first }: VisibleCandles): ValueRange {
  const range = { min: Number.POSITIVE_INFINITY, max: Number.NEGATIVE_INFINITY };
  for (const indicator of indicators) indicator.widen(range, first, end);
  return range.min <= range.max ? range : { min: 0, max: 0 };
}

/**
 * Returns the range that the user has set, but moves it so that the visible candles keep at least a
 * quarter of the height.
 */
function limitManualRange(
  { centre, factor, span }: ManualPriceRange,
  visibleRange: ValueRange,
): ValueRange {
  const half = (span * factor) / 2;
  const middle = clamp(centre, visibleRange.min - half / 2, visibleRange.max + half / 2);
  return { min: middle - half, max: middle + half };
}

/**
 * Returns the range of the visible prices. It includes the newest price, as long as the visible
 * candles keep half of the height. If the price never changes, it is in the middle.
 */
function priceRange({ market }: SceneSource, { max, min }: ValueRange): ValueRange {
  const { newest } = market;
  const range = { min, max };
  const span = max - min;
  if (newest) widenByValue(range, clamp(Number(newest.close), min - span, max + span));
  // Averages of equal prices can differ by rounding errors, so a tiny range counts as none.
  if (range.max - range.min > max * 1e-9) return range;
  const margin = Math.min(Math.max(max * 0.01, 0.01), max / 2);
  return { min: min - margin, max: max + margin };
}
