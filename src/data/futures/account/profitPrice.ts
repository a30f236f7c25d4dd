import { oneOf } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';

/** Which price profits are reckoned with: the last one or the mark price. */
export type PnlPriceBasis = 'latest' | 'mark';

const LATEST = 0;
const MARK = 1;

const chosen = storedChoice<number>(
  'kFuturesPositionUnrealPnlCalcPriceType',
  oneOf(LATEST, MARK),
  LATEST,
  { of: 'user' },
);

export const usePnlPriceBasis = (): PnlPriceBasis =>
  useChoice(chosen) === MARK ? 'mark' : 'latest';

export const choosePnlPriceBasis = (basis: PnlPriceBasis) =>
  chosen.set(basis === 'mark' ? MARK : LATEST);
