import type { Decimal } from '@/lib/decimal';
import type { FuturesAccount } from '../../sandbox/features/futures/FuturesAccount';

export const TAKER_FEE = '0.0005';

/**
 * Returns the futures balance after all positions were closed again at market price. `before` is
 * the balance before the first order.
 */
export const balanceAfterOrders = ({ orders }: FuturesAccount, before: Decimal): Decimal =>
  orders.reduce(
    (sum, { buys, filledValue }) =>
      sum.plus(buys ? filledValue.neg() : filledValue).minus(filledValue.times(TAKER_FEE)),
    before,
  );
