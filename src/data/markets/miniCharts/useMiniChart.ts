import { useLiveValue } from '@/net/streams';
import type { MarketType } from '../MarketType';
import type { MiniChart } from './fetchMiniCharts';
import { MiniCharts } from './MiniCharts';

const miniCharts: Readonly<Record<MarketType, MiniCharts>> = {
  spot: new MiniCharts('spot'),
  future: new MiniCharts('future'),
};

/** The closing prices of the last 24 hours, for the little line beside a symbol. */
export const useMiniChart = (market: MarketType, symbol: string): MiniChart | undefined =>
  useLiveValue(miniCharts[market].store, symbol);
