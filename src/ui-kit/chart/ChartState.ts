import type { StoreApi } from 'zustand/vanilla';
import type { KlineHistoryRequest } from './candles/KlineHistoryRequest';
import type { ChartConfig } from './config/chartConfig';
import type { Px, Size } from './units';

/** State of a chart that the page around it can read. */
export interface ChartState {
  readonly config: ChartConfig;
  /** Includes the loading state. */
  readonly request: KlineHistoryRequest;
  readonly size: Size;
  /** Height of the candle pane, at the top of the chart. */
  readonly mainHeight: Px;
  /** Whether the user has scrolled away from the newest candle. */
  readonly isScrolledBack: boolean;
}

export type ChartStateStore = StoreApi<ChartState>;

/**
 * What has changed and needs to be repainted:
 * - `panes`: the scroll position, the price range, or anything painted over the candles
 * - `cross`: the crosshair
 * - `candles`: the candles themselves
 * - `all`: the layout or the theme
 */
export type RedrawScope = 'panes' | 'cross' | 'candles' | 'all';
