import { HOUR } from '@/lib/dates';
import type { Side } from '@/lib/futures';
import type { Exchange } from '../../../Exchange';
import { type Instrument, isOpen } from '../../../markets/Instrument';

/** Where a contract seems to go, and how clearly. */
export interface Outlook {
  readonly contract: Instrument;
  readonly side: Side;
  /** In percent, over the last hours. */
  readonly change: number;
  /** Up to 100. */
  readonly score: number;
}

const WATCHED = ['BTCUSDT', 'ETHUSDT', 'SOLUSDT'];
const LOOKED_BACK = 4 * HOUR;

/** From here on the assistant advises to trade. */
export const GOOD_SCORE = 50;

/** The clearest first. There is always something to do on a market that never rests. */
export function outlooksOf({ markets, now }: Exchange): Outlook[] {
  const moves = markets
    .all('futures')
    .filter((contract) => WATCHED.includes(contract.symbol) && isOpen(contract, now()))
    .map((contract) => {
      const before = contract.path.priceAt(now() - LOOKED_BACK);
      return { contract, change: (contract.path.priceAt(now()) / before - 1) * 100 };
    })
    .sort((one, other) => Math.abs(other.change) - Math.abs(one.change));
  return moves.map(({ contract, change }, place) => ({
    contract,
    change,
    side: change < 0 ? 'short' : 'long',
    score: Math.round(Math.min(35, Math.abs(change) * 10)) + 60 - place * 15,
  }));
}
