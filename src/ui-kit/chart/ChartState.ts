import type { StoreApi } from 'zustand/vanilla';
import type { KlineHistoryRequest } from './candles/KlineHistoryRequest';
import type { ChartConfig } from './config/chartConfig';
import type { Px, Size } from './units';

/** What the page around a chart can see of it. */
export interface ChartState {
  readonly config: ChartConfig;
  /** With the state of its loading. */
  readonly request: KlineHistoryRequest;
  readonly size: Size;
  /** Of the pane with the candles, at the top. */
  readonly mainHeight: Px;
  /** The chart is scrolled away from the newest candle. */
  readonly isInHistory: boolean;
}

export type ChartStateStore = StoreApi<ChartState>;

/**
 * What has changed: only the part in view (`picture`), what the cross-hair points at (`cross`), the
 * candles themselves (`candles`), or the layout and the looks (`all`).
 */
export type Redraw = 'picture' | 'cross' | 'candles' | 'all';
