import type { ChartController } from '../ChartController';
import type { Px } from '../units';

/** Older candles are on their way before the oldest one is seen, even where a fling will end. */
export function askForOlder(chart: ChartController, distance: Px = 0) {
  const { settings, time } = chart;
  const { loadMoreWhenNoEnoughCandles, loadMoreWhenNoEnoughDistance } = settings.config.gesture;
  const near = loadMoreWhenNoEnoughDistance ?? loadMoreWhenNoEnoughCandles * time.slot;
  const hidden = time.hiddenOlder - distance;
  const state = hidden <= 0 ? 'loadingMore' : hidden < near ? 'loadMore' : 'none';
  void chart.candles.approachOldest(state, chart.loadOlder);
}
