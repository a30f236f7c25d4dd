import type { Decimal } from '@/lib/decimal';
import { sumOf } from '../../ledger/sumOf';
import { balanceOf, profitOf } from '../futures/account/money';
import { MARGIN_COINS } from '../futures/contracts';
import type { Desk } from '../futures/Desk';

/** What the futures account is worth, in USDT: its coins are all dollars. */
export const equityOf = (desk: Desk): Decimal =>
  sumOf(MARGIN_COINS, (coin) => balanceOf(desk, coin)).plus(
    sumOf(desk.positions, (position) => profitOf(desk, position)),
  );
