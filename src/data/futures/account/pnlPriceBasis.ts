import { oneOf } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

/** Price used to calculate unrealised profits: the last traded price or the mark price. */
export type PnlPriceBasis = 'latest' | 'mark';

const LATEST = 0;
const MARK = 1;

const storedBasis = storedSetting<number>(
  'kFuturesPositionUnrealPnlCalcPriceType',
  oneOf(LATEST, MARK),
  LATEST,
  { of: 'user' },
);

export const usePnlPriceBasis = (): PnlPriceBasis =>
  useStoredSetting(storedBasis) === MARK ? 'mark' : 'latest';

export const setPnlPriceBasis = (basis: PnlPriceBasis) =>
  storedBasis.set(basis === 'mark' ? MARK : LATEST);
