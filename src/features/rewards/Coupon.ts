import {
  decimalOrNull,
  decimalZeroIfMissing,
  idOrEmpty,
  integerOrNull,
  list,
  orElse,
  record,
  scalarText,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';

/** Reads a coupon. The field names are those of the exchange. */
export const readCoupon = record({
  /** If it is empty, the coupon is displayed, but can't be used. */
  id: idOrEmpty,
  /** For example "COUPON_TRIAL_FUNDS". */
  type: textOrEmpty,
  status: integerOrNull,
  /** Value in USDT. */
  couponValue: decimalOrNull,
  acquireTime: integerOrNull,
  activeExpireTime: integerOrNull,
  remainAmount: decimalOrNull,
  /** Share of the trading costs that the coupon covers, in percent. */
  activeRate: decimalZeroIfMissing,
  validDays: integerOrNull,
  maxLeverage: textOrNull,
  /** Contracts that can be traded with the coupon. Null if the exchange sends no limit. */
  symbolLimit: orElse(list(scalarText), null),
});

export type Coupon = ReturnType<typeof readCoupon>;

const STATUSES = Object.entries(COUPON_STATUS) as [CouponStatus, number][];

/** Returns null for an unknown status. Such a coupon can't be used. */
export const couponStatus = ({ status }: Coupon): CouponStatus | null =>
  STATUSES.find(([, value]) => value === status)?.[0] ?? null;

export const hasUsableStatus = (coupon: Coupon): boolean =>
  ['init', 'activated', 'inUse', 'pendingReceive'].includes(couponStatus(coupon) ?? '');
