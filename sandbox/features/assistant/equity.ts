import type { Decimal } from '@/lib/decimal';
import { sumOf } from '../../ledger/sumOf';
import { balanceOf, unrealisedProfitOf } from '../futures/account/money';
import { MARGIN_COINS } from '../futures/contracts';
import type { FuturesAccount } from '../futures/FuturesAccount';

/**
 * Returns the value of the futures account in USDT. All margin coins are dollar coins, so their
 * balances can be added up.
 */
export const equityOf = (futuresAccount: FuturesAccount): Decimal =>
  sumOf(MARGIN_COINS, (coin) => balanceOf(futuresAccount, coin)).plus(
    sumOf(futuresAccount.positions, (position) => unrealisedProfitOf(futuresAccount, position)),
  );
