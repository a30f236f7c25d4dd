import { type Decimal, minDecimal } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { ZERO } from '../../../ledger/sumOf';
import { defineAccountState } from '../../state';

/**
 * A trading bonus pays the whole margin. The other kinds pay a part of it, and the user pays the
 * rest.
 */
export type BonusKind = 'COUPON_TRADING_BONUS' | 'COUPON_SUPER_TRIAL_FUNDS' | 'COUPON_TRIAL_FUNDS';

/** Money from the exchange that the user can trade with, but not withdraw. */
export interface Bonus {
  readonly kind: BonusKind;
  readonly couponId: string;
  readonly coin: string;
  readonly total: Decimal;
  /** Fraction of a margin or cost that the bonus pays. */
  readonly share: Decimal;
  /** Symbols such as `BTCUSDT`, or "ALL". */
  readonly contracts: readonly string[];
  readonly maxLeverage: number;
  readonly startedAt: number;
  readonly expiresAt: number;
  used: Decimal;
  /**
   * Part that counts as in use from the start. Scenarios set it to show a bonus in use without a
   * position.
   */
  readonly alwaysFrozen?: Decimal;
}

/** Coupon that pays a part of the trading fees until it is used up. */
export interface FeeCoupon extends Pick<Bonus, 'couponId' | 'total' | 'share' | 'expiresAt'> {
  used: Decimal;
}

/** Record of a cost that a bonus or coupon has paid, or of another change, such as its expiry. */
export interface Deduction {
  readonly type: string;
  readonly couponId: string;
  readonly total: Decimal;
  readonly amount: Decimal;
  readonly remaining: Decimal;
  readonly positionId: number | null;
  /** Such as "E-BTC-USDT"; empty if no contract is involved. */
  readonly contractName: string;
  readonly time: number;
}

export const bonusesOf = defineAccountState('bonuses', () => ({
  bonus: null as Bonus | null,
  coupon: null as FeeCoupon | null,
  bonusDeductions: [] as Deduction[],
  couponDeductions: [] as Deduction[],
}));

export const unusedAmountOf = ({ total, used }: Pick<Bonus, 'total' | 'used'>): Decimal =>
  total.minus(used);

/**
 * Returns whether the bonus pays its part of fees and funding. Trial funds pay only for margin and
 * losses.
 */
export const canPayFees = ({ kind }: Bonus) => kind !== 'COUPON_TRIAL_FUNDS';

export interface Cause extends Pick<Deduction, 'type' | 'positionId' | 'contractName' | 'time'> {}

/** Pays a cost from a bonus or coupon, up to `max`. Returns the amount that it has paid. */
export function deduct(
  exchange: Exchange,
  account: Account,
  from: 'bonus' | 'coupon',
  cost: Decimal,
  cause: Cause,
  max = cost,
): Decimal {
  const state = bonusesOf(exchange, account);
  const source = state[from];
  if (!source) return ZERO;
  const amount = minDecimal(minDecimal(cost, max), unusedAmountOf(source));
  if (!amount.gt(0)) return ZERO;
  source.used = source.used.plus(amount);
  recordDeduction(exchange, account, from, amount, cause);
  return amount;
}

export function recordDeduction(
  exchange: Exchange,
  account: Account,
  from: 'bonus' | 'coupon',
  amount: Decimal,
  cause: Cause,
) {
  const state = bonusesOf(exchange, account);
  const source = state[from];
  if (!source) return;
  const { couponId, total } = source;
  const list = from === 'bonus' ? state.bonusDeductions : state.couponDeductions;
  list.push({ ...cause, couponId, total, amount, remaining: unusedAmountOf(source) });
}
