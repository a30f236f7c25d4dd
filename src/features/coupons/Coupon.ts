import { COUPON_STATUS, type CouponStatus } from '@/lib/coupons';
import {
  decimalText,
  integer,
  lenientList,
  list,
  optional,
  orElse,
  record,
  textForm,
} from '@/lib/read';

const amount = orElse(optional(decimalText), null);
const number = orElse(optional(integer), null);

/** Under the exchange's own names. */
export const readCoupon = record({
  id: textForm,
  /** "COUPON_TRIAL_FUNDS" … */
  type: textForm,
  status: integer,
  /** In USDT. */
  couponValue: decimalText,
  acquireTime: integer,
  activeExpireTime: number,
  remainAmount: amount,
  /** The part that it pays, in percent. */
  activeRate: amount,
  validDays: number,
  maxLeverage: orElse(optional(textForm), null),
  symbolLimit: orElse(optional(list(textForm)), null),
});

export type Coupon = ReturnType<typeof readCoupon>;

export const readCoupons = lenientList(readCoupon);

const STATUSES = Object.entries(COUPON_STATUS) as [CouponStatus, number][];

/** Null for one that the app doesn't know: nothing can be done with it. */
export const couponStatus = ({ status }: Coupon): CouponStatus | null =>
  STATUSES.find(([, value]) => value === status)?.[0] ?? null;

export const isLive = (coupon: Coupon): boolean =>
  ['init', 'activated', 'inUse', 'pendingReceive'].includes(couponStatus(coupon) ?? '');
