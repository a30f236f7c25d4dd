import type { IndicatorKey } from '../config/IndicatorKey';
import { avl } from './avl/avl';
import { boll } from './boll/boll';
import type { IndicatorSpec } from './Indicator';
import { kdj } from './kdj/kdj';
import { macd } from './macd/macd';
import { ema, ma } from './movingAverage';
import { rsi } from './rsi/rsi';
import { sar } from './sar/sar';
import { tradeMark } from './tradeMark/tradeMark';
import { volume } from './volume/volume';

/** Where an indicator is painted: over the candles, in its own pane, or as marks on the candles. */
export type IndicatorPlace = 'main' | 'sub' | 'trade';

/** All indicators, in the order in which they are offered. */
export const indicatorSpecs: Readonly<Record<IndicatorPlace, readonly IndicatorSpec[]>> = {
  main: [ma, boll, ema, sar, avl],
  sub: [rsi, kdj, macd, volume],
  trade: [tradeMark],
};

/** Returns the name that traders know, such as `BOLL`, or `VOL` for volumes with their averages. */
export const indicatorName = ({ id }: IndicatorKey) => id.replace('Ma', '').toUpperCase();

export const offeredIndicators = (place: IndicatorPlace): IndicatorKey[] =>
  indicatorSpecs[place].map(({ key }) => key);
