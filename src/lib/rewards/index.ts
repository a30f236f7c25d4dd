export { type ActivationCheck, checkActivation, isTrialKind } from './checkActivation';
export { COUPON_STATUS, type CouponStatus } from './couponStatus';
