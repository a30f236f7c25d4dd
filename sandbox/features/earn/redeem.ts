import { MINUTE } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { redeemedAmount } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { averageCost } from '../../ledger/Ledger';
import { defineAccountState } from '../state';
import { amountInPosition, type EarnPosition, recordsIn } from './positions';
import { isFlexible } from './products';

/** Names of scenarios. */
export const REFUSED_REDEMPTION = 'earn redemption refused';
export const SLOW_REDEMPTION = 'earn redemption under way';

/**
 * IDs of the ledger records of pending redemptions: the coins have left the position, but haven't
 * arrived in the spot account.
 */
export const pendingRedemptions = defineAccountState('earn redemptions', () => new Set<number>());

/**
 * Redeems to the spot account. Returns the redeemed amount: the whole position if the requested
 * amount differs from it only by rounding.
 */
export function redeem(
  exchange: Exchange,
  account: Account,
  {
    position,
    amount: requestedAmount,
  }: { readonly position: EarnPosition; readonly amount: Decimal },
): Decimal {
  const { ledger, scenario, clock } = exchange;
  const { id, product, isFirstTerm } = position;
  const total = amountInPosition(exchange, account, position);
  const amount = redeemedAmount(requestedAmount, total);
  if (amount.gt(total) || total.isZero()) throw refusals.moreThanInPosition();
  const isFixed = !isFlexible(product);
  if (isFixed && isFirstTerm && !product.canRedeemEarly) throw refusals.lockedUntilEnd();
  if (scenario === REFUSED_REDEMPTION) throw refusals.redemptionsPaused();
  if (isFixed) position.reinvests = false;

  const shared = {
    account,
    coin: product.coin,
    kind: 'earn transfer',
    isExcludedFromProfit: true,
  } as const;
  const withdrawal = { ...shared, wallet: 'earn', amount: amount.neg(), reference: id } as const;
  const cost = averageCost(recordsIn(exchange, account, position));
  const deposit = { ...shared, wallet: 'spot', amount, cost, reference: id } as const;
  if (scenario !== SLOW_REDEMPTION) {
    ledger.move({ ...withdrawal, from: 'free' }, deposit);
    return amount;
  }
  const [record] = ledger.move({ ...withdrawal, from: 'free' });
  const pending = pendingRedemptions(exchange, account);
  if (record) pending.add(record.id);
  clock.after(MINUTE, () => {
    ledger.move(deposit);
    if (record) pending.delete(record.id);
  });
  return amount;
}
