import type { Decimal } from '@/lib/decimal';
import type { Desk } from '../../sandbox/features/futures/Desk';

export const TAKER_FEE = '0.0005';

/**
 * Returns the futures balance after all positions were closed again at market price. `before` is
 * the balance before the first order.
 */
export const balanceAfterOrders = ({ orders }: Desk, before: Decimal): Decimal =>
  orders.reduce(
    (sum, { buys, money }) => sum.plus(buys ? money.neg() : money).minus(money.times(TAKER_FEE)),
    before,
  );
