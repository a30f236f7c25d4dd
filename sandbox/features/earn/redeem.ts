import { MINUTE } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { redeemedOf } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { averageCost } from '../../ledger/Ledger';
import { accountState } from '../state';
import { amountIn, type Position, recordsIn } from './positions';
import { isFlexible } from './products';

export const REFUSED = 'earn redemption refused';
export const SLOW = 'earn redemption under way';

/** The records of what has left a position and is yet to arrive. */
export const onTheirWay = accountState('earn redemptions', () => new Set<number>());

/** Leads to the spot account. Answers what leaves: all of it when all was meant. */
export function redeem(
  exchange: Exchange,
  account: Account,
  { position, amount: asked }: { readonly position: Position; readonly amount: Decimal },
): Decimal {
  const { ledger, scenario, clock } = exchange;
  const { id, product, isFirstTerm } = position;
  const total = amountIn(exchange, account, position);
  const amount = redeemedOf(asked, total);
  if (amount.gt(total) || total.isZero()) throw refusals.moreThanInPosition();
  const isFixed = !isFlexible(product);
  if (isFixed && isFirstTerm && !product.canLeaveEarly) throw refusals.lockedUntilEnd();
  if (scenario === REFUSED) throw refusals.redemptionsPaused();
  if (isFixed) position.reinvests = false;

  const shared = { account, coin: product.coin, kind: 'earn transfer', isPayment: true } as const;
  const leaving = { ...shared, wallet: 'earn', amount: amount.neg(), reference: id } as const;
  const cost = averageCost(recordsIn(exchange, account, position));
  const arriving = { ...shared, wallet: 'spot', amount, cost, reference: id } as const;
  if (scenario !== SLOW) {
    ledger.move({ ...leaving, from: 'free' }, arriving);
    return amount;
  }
  const [record] = ledger.move({ ...leaving, from: 'free' });
  const late = onTheirWay(exchange, account);
  if (record) late.add(record.id);
  clock.after(MINUTE, () => {
    ledger.move(arriving);
    if (record) late.delete(record.id);
  });
  return amount;
}
