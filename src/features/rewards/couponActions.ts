import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import type { Coupon } from './Coupon';
import { activatedCouponLookUp, claimedCouponLookUp } from './coupon.lookUp';
import { ALL_KINDS_PARAMS, BENEFITS_PATH } from './queries';

/**
 * One key for claiming and activating, so that only one request is pending: each affects the
 * conditions for the next.
 */
const ACTION_KEY = 'coupon';

const couponAction = (path: string, { id }: Coupon, lookUp: LookUp): Action<unknown> => ({
  key: ACTION_KEY,
  method: 'GET',
  path,
  body: { couponId: id, ...ALL_KINDS_PARAMS },
  read: anything,
  lookUp,
});

const lookUpParamsOf = ({ id, type, couponValue: shown }: Coupon) => ({ id, type, shown });

/** Returns the action that claims a coupon whose status is `pendingReceive`. */
export const claimCouponAction = (coupon: Coupon) =>
  couponAction(`${BENEFITS_PATH}/drawCoupon`, coupon, claimedCouponLookUp(lookUpParamsOf(coupon)));

export const activateCouponAction = (coupon: Coupon) =>
  couponAction(
    `${BENEFITS_PATH}/activeCoupon`,
    coupon,
    activatedCouponLookUp(lookUpParamsOf(coupon)),
  );
