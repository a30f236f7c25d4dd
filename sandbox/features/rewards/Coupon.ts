import { Decimal } from '@/lib/decimal';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { bonusesOf, unusedAmountOf } from '../futures/bonus/Bonus';
import { defineAccountState, defineExchangeState } from '../state';

export interface Coupon {
  readonly id: string;
  /** For example "COUPON_TRIAL_FUNDS" or "COUPON_DEDUCTION". */
  readonly type: string;
  /** In USDT. */
  readonly value: Decimal;
  /** Fraction of each margin or fee that the coupon pays. */
  readonly share: Decimal;
  readonly validDays: number;
  readonly contracts: readonly string[];
  readonly maxLeverage: number;
  readonly acquiredAt: number;
  /** Last stored status. `statusOf` finds out whether a coupon in use has ended since. */
  status: CouponStatus;
  expiresAt: number | null;
}

export const couponsOf = defineAccountState('coupons', () => ({ all: [] as readonly Coupon[] }));

const lastId = defineExchangeState('last coupon', () => ({ id: 660_000 }));

type Gift = Pick<Coupon, 'type' | 'value'> & Partial<Coupon>;

/** Gives the account a coupon. The newest coupon is the first in `all`. */
export function giveCoupon(exchange: Exchange, account: Account, gift: Gift): Coupon {
  lastId(exchange).id += 1;
  const coupon: Coupon = {
    id: String(lastId(exchange).id),
    share: new Decimal(gift.type === 'COUPON_TRADING_BONUS' ? 1 : '0.5'),
    validDays: 7,
    contracts: ['ALL'],
    maxLeverage: 50,
    acquiredAt: exchange.now(),
    status: 'init',
    expiresAt: null,
    ...gift,
  };
  const coupons = couponsOf(exchange, account);
  coupons.all = [coupon, ...coupons.all];
  return coupon;
}

/** Returns the bonus or fee coupon that currently pays, or null. Only one pays at a time. */
export function findPayingBonus(exchange: Exchange, account: Account) {
  const { bonus, coupon } = bonusesOf(exchange, account);
  return [bonus, coupon].find((source) => source && unusedAmountOf(source).gt(0)) ?? null;
}

/**
 * Returns the current status. A coupon in use ends automatically when it is used up, expires, or is
 * taken back by the exchange.
 */
function statusOf(exchange: Exchange, account: Account, coupon: Coupon): CouponStatus {
  if (coupon.status !== 'inUse') return coupon.status;
  if (findPayingBonus(exchange, account)?.couponId === coupon.id) return 'inUse';
  const { bonusDeductions } = bonusesOf(exchange, account);
  const lastType = bonusDeductions.findLast(({ couponId }) => couponId === coupon.id)?.type ?? '';
  if (/RECOVER/.test(lastType)) return 'recycled';
  return (coupon.expiresAt ?? Number.POSITIVE_INFINITY) <= exchange.now() ? 'expired' : 'used';
}

export function couponRecord(exchange: Exchange, account: Account, coupon: Coupon) {
  const status = statusOf(exchange, account, coupon);
  const source = status === 'inUse' ? findPayingBonus(exchange, account) : null;
  return {
    id: coupon.id,
    type: coupon.type,
    status: COUPON_STATUS[status],
    couponValue: coupon.value.toString(),
    threshold: '0',
    acquireTime: coupon.acquiredAt,
    activeExpireTime: coupon.expiresAt,
    remainAmount: source && unusedAmountOf(source).toString(),
    activeRate: coupon.share.times(100).toString(),
    validDays: coupon.validDays,
    useScene: 'futures',
    maxLeverage: coupon.maxLeverage,
    symbolLimit: coupon.contracts,
  };
}
