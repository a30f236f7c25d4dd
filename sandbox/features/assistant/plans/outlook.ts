import { HOUR } from '@/lib/dates';
import type { Side } from '@/lib/futures';
import type { Exchange } from '../../../Exchange';
import { type Instrument, isOpen } from '../../../markets/Instrument';

/** Expected price direction of a contract, and the strength of the signal. */
export interface Outlook {
  readonly contract: Instrument;
  readonly side: Side;
  /** Price change during the last `LOOKBACK_MS`, in percent. */
  readonly change: number;
  /** Strength of the signal, up to 100. */
  readonly score: number;
}

const WATCHED_SYMBOLS = ['BTCUSDT', 'ETHUSDT', 'SOLUSDT'];
const LOOKBACK_MS = 4 * HOUR;

/** Minimum score at which the assistant recommends a trade. */
export const GOOD_SCORE = 50;

/**
 * Returns the outlooks, the strongest signal first. The first one always scores at least 60, so
 * that there is always a trade to recommend.
 */
export function outlooksOf({ markets, now }: Exchange): Outlook[] {
  const moves = markets
    .all('futures')
    .filter((contract) => WATCHED_SYMBOLS.includes(contract.symbol) && isOpen(contract, now()))
    .map((contract) => {
      const before = contract.pricePath.priceAt(now() - LOOKBACK_MS);
      return { contract, change: (contract.pricePath.priceAt(now()) / before - 1) * 100 };
    })
    .sort((one, other) => Math.abs(other.change) - Math.abs(one.change));
  return moves.map(({ contract, change }, index) => ({
    contract,
    change,
    side: change < 0 ? 'short' : 'long',
    score: Math.round(Math.min(35, Math.abs(change) * 10)) + 60 - index * 15,
  }));
}
