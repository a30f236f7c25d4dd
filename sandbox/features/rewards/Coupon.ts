import { Decimal } from '@/lib/decimal';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { bonusesOf, leftOf } from '../futures/bonus/Bonus';
import { accountState, exchangeState } from '../state';

export interface Coupon {
  readonly id: string;
  /** "COUPON_TRIAL_FUNDS", "COUPON_DEDUCTION" … */
  readonly type: string;
  /** In USDT. */
  readonly value: Decimal;
  /** The part that it pays. */
  readonly share: Decimal;
  readonly validDays: number;
  readonly contracts: readonly string[];
  readonly maxLeverage: number;
  readonly acquiredAt: number;
  /** As it was last set; once it has begun, its bonus tells the rest. */
  status: CouponStatus;
  expiresAt: number | null;
}

export const couponsOf = accountState('coupons', () => ({ all: [] as readonly Coupon[] }));

const lastId = exchangeState('last coupon', () => ({ id: 660_000 }));

type Gift = Pick<Coupon, 'type' | 'value'> & Partial<Coupon>;

/** The last one comes first. */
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

/** What pays at the moment: one at a time. */
export function sourceInUse(exchange: Exchange, account: Account) {
  const { active, coupon } = bonusesOf(exchange, account);
  return [active, coupon].find((source) => source && leftOf(source).gt(0)) ?? null;
}

/** A begun coupon ends by itself: used up, out of time, or taken back for another one. */
function statusOf(exchange: Exchange, account: Account, coupon: Coupon): CouponStatus {
  if (coupon.status !== 'inUse') return coupon.status;
  if (sourceInUse(exchange, account)?.couponId === coupon.id) return 'inUse';
  const { byBonus } = bonusesOf(exchange, account);
  const end = byBonus.findLast(({ couponId }) => couponId === coupon.id)?.type ?? '';
  if (/RECOVER/.test(end)) return 'recycled';
  return (coupon.expiresAt ?? Number.POSITIVE_INFINITY) <= exchange.now() ? 'expired' : 'used';
}

export function couponRecord(exchange: Exchange, account: Account, coupon: Coupon) {
  const status = statusOf(exchange, account, coupon);
  const source = status === 'inUse' ? sourceInUse(exchange, account) : null;
  return {
    id: coupon.id,
    type: coupon.type,
    status: COUPON_STATUS[status],
    couponValue: coupon.value.toString(),
    threshold: '0',
    acquireTime: coupon.acquiredAt,
    activeExpireTime: coupon.expiresAt,
    remainAmount: source && leftOf(source).toString(),
    activeRate: coupon.share.times(100).toString(),
    validDays: coupon.validDays,
    useScene: 'futures',
    maxLeverage: coupon.maxLeverage,
    symbolLimit: coupon.contracts,
  };
}
