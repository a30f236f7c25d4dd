import { type Decimal, minDecimal } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { ZERO } from '../../../ledger/sumOf';
import { accountState } from '../../state';

/** Who pays what. All but the trading bonus work beside the user's own money. */
export type BonusKind = 'COUPON_TRADING_BONUS' | 'COUPON_SUPER_TRIAL_FUNDS' | 'COUPON_TRIAL_FUNDS';

/** Money that the exchange gives to trade with. It pays; nobody can take it out. */
export interface Bonus {
  readonly kind: BonusKind;
  readonly couponId: string;
  readonly coin: string;
  readonly total: Decimal;
  /** The part of a margin that it pays. */
  readonly share: Decimal;
  /** Symbols, or "ALL". */
  readonly contracts: readonly string[];
  readonly maxLeverage: number;
  readonly begunAt: number;
  readonly expiresAt: number;
  used: Decimal;
  /** Held from the start, for what is tried out without a position. */
  readonly bound?: Decimal;
}

/** Pays a part of the trading fees, until it is used up. */
export interface FeeCoupon extends Pick<Bonus, 'couponId' | 'total' | 'share' | 'expiresAt'> {
  used: Decimal;
}

/** A part of a cost that was taken over, or what else has befallen a bonus. */
export interface Deduction {
  readonly type: string;
  readonly couponId: string;
  readonly total: Decimal;
  readonly amount: Decimal;
  readonly left: Decimal;
  readonly positionId: number | null;
  /** "E-BTC-USDT"; empty where no contract is concerned. */
  readonly contractName: string;
  readonly time: number;
}

export const bonusesOf = accountState('bonuses', () => ({
  active: null as Bonus | null,
  coupon: null as FeeCoupon | null,
  byBonus: [] as Deduction[],
  byCoupon: [] as Deduction[],
}));

export const leftOf = ({ total, used }: Pick<Bonus, 'total' | 'used'>): Decimal =>
  total.minus(used);

/** Trial funds leave the fees to the user; the other kinds share them. */
export const sharesCosts = ({ kind }: Bonus) => kind !== 'COUPON_TRIAL_FUNDS';

export interface Cause extends Pick<Deduction, 'type' | 'positionId' | 'contractName' | 'time'> {}

/** Takes a cost over, as far as `most` allows. Answers how much of it. */
export function deduct(
  exchange: Exchange,
  account: Account,
  from: 'active' | 'coupon',
  cost: Decimal,
  cause: Cause,
  most = cost,
): Decimal {
  const state = bonusesOf(exchange, account);
  const source = state[from];
  if (!source) return ZERO;
  const amount = minDecimal(minDecimal(cost, most), leftOf(source));
  if (!amount.gt(0)) return ZERO;
  source.used = source.used.plus(amount);
  note(exchange, account, from, amount, cause);
  return amount;
}

export function note(
  exchange: Exchange,
  account: Account,
  from: 'active' | 'coupon',
  amount: Decimal,
  cause: Cause,
) {
  const state = bonusesOf(exchange, account);
  const source = state[from];
  if (!source) return;
  const { couponId, total } = source;
  const list = from === 'active' ? state.byBonus : state.byCoupon;
  list.push({ ...cause, couponId, total, amount, left: leftOf(source) });
}
