import type { Decimal } from '@/lib/decimal';
import type { Desk } from '../../sandbox/features/futures/Desk';

export const TAKER_FEE = '0.0005';

/** What a futures balance comes to once all that was bought has been sold again, at the market. */
export const afterOrders = ({ orders }: Desk, before: Decimal): Decimal =>
  orders.reduce(
    (sum, { buys, money }) => sum.plus(buys ? money.neg() : money).minus(money.times(TAKER_FEE)),
    before,
  );
