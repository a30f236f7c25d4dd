/** States of a coupon, as numbered by the exchange. In filters, 0 stands for all of them. */
export const COUPON_STATUS = {
  init: 1,
  activated: 2,
  inUse: 3,
  used: 4,
  expired: 5,
  recycled: 6,
  disabled: 7,
  pendingReceive: 8,
  recycling: 9,
} as const;

export type CouponStatus = keyof typeof COUPON_STATUS;
