import {
  decimalOrNull,
  decimalOrZero,
  idOrEmpty,
  integerOrNull,
  list,
  orElse,
  record,
  textForm,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';

/** Under the exchange's own names. */
export const readCoupon = record({
  /** Without one nothing can be done with it. */
  id: idOrEmpty,
  /** "COUPON_TRIAL_FUNDS" … */
  type: textOrEmpty,
  status: integerOrNull,
  /** In USDT. */
  couponValue: decimalOrNull,
  acquireTime: integerOrNull,
  activeExpireTime: integerOrNull,
  remainAmount: decimalOrNull,
  /** The part that it pays, in percent. */
  activeRate: decimalOrZero,
  validDays: integerOrNull,
  maxLeverage: textOrNull,
  symbolLimit: orElse(list(textForm), null),
});

export type Coupon = ReturnType<typeof readCoupon>;

const STATUSES = Object.entries(COUPON_STATUS) as [CouponStatus, number][];

/** Null for one that the app doesn't know: nothing can be done with it. */
export const couponStatus = ({ status }: Coupon): CouponStatus | null =>
  STATUSES.find(([, value]) => value === status)?.[0] ?? null;

export const isLive = (coupon: Coupon): boolean =>
  ['init', 'activated', 'inUse', 'pendingReceive'].includes(couponStatus(coupon) ?? '');
