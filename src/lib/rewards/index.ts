export { type ActivationCheck, checkActivation, isTradingFundsType } from './checkActivation';
export { COUPON_STATUS, type CouponStatus } from './couponStatus';
