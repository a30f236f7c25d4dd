import type { Action, LookUp } from '@/data/sending';
import { anything } from '@/lib/read';
import type { Coupon } from './Coupon';
import { findActivated, findClaimed } from './coupon.lookUp';
import { ALL_KINDS, ROOT } from './queries';

/** One at a time: both change what the next one would find. */
const SENDING = 'coupon';

const changeOf = (path: string, { id }: Coupon, find: LookUp): Action<unknown> => ({
  key: SENDING,
  method: 'GET',
  path,
  body: { couponId: id, ...ALL_KINDS },
  read: anything,
  find,
});

const marksOf = ({ id, type, couponValue: shown }: Coupon) => ({ id, type, shown });

/** Takes what waits to be claimed. */
export const drawCoupon = (coupon: Coupon) =>
  changeOf(`${ROOT}/drawCoupon`, coupon, findClaimed(marksOf(coupon)));

export const activateCoupon = (coupon: Coupon) =>
  changeOf(`${ROOT}/activeCoupon`, coupon, findActivated(marksOf(coupon)));
