import type { Decimal } from '@/lib/decimal';
import { sumOf } from '../../ledger/sumOf';
import { balanceOf, unrealisedProfitOf } from '../futures/account/money';
import { MARGIN_COINS } from '../futures/contracts';
import type { Desk } from '../futures/Desk';

/**
 * Returns the value of the futures account in USDT. All margin coins are dollar coins, so their
 * balances can be added up.
 */
export const equityOf = (desk: Desk): Decimal =>
  sumOf(MARGIN_COINS, (coin) => balanceOf(desk, coin)).plus(
    sumOf(desk.positions, (position) => unrealisedProfitOf(desk, position)),
  );
