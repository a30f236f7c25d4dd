import { type RecordSource, recordPages } from '@/data/paging';
import { uaTime } from '@/data/security';
import { optional } from '@/lib/read';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';
import { dataOrThrow, get } from '@/net/http';
import { type Coupon, readCoupon } from './Coupon';

export const ROOT = '/benefit/benefits';
/** Without them newer kinds are left out. */
export const ALL_KINDS = { superTrialSupported: true, tradingBonusSupported: true };

export interface CouponFilter {
  /** Empty for all. */
  readonly type: string;
  readonly statuses: readonly CouponStatus[];
}

export const EVERYTHING: CouponFilter = { type: '', statuses: [] };

export const couponSource = ({ type, statuses }: CouponFilter): RecordSource<Coupon> => ({
  path: `${ROOT}/getAllCoupon`,
  ask: ({ page, size }) => ({
    query: ALL_KINDS,
    body: {
      currentPage: page,
      pageSize: size,
      uaTime: uaTime(),
      ...(type && { type }),
      ...(statuses.length > 0 && { status: statuses.map((status) => COUPON_STATUS[status]) }),
    },
  }),
  list: 'items',
  read: readCoupon,
  size: 10,
});

/** For `invalidateQueries`, after one has changed. */
export const couponLists = { queryKey: ['coupons'] };

export const couponList = (filter: CouponFilter) =>
  recordPages({
    queryKey: [...couponLists.queryKey, filter],
    idOf: ({ id }) => id,
    ...couponSource(filter),
  });

/** The one in use; null for none. */
export async function fetchActiveCoupon(): Promise<Coupon | null> {
  const request = { query: ALL_KINDS, read: optional(readCoupon) };
  const coupon = dataOrThrow(await get(`${ROOT}/getCurrentActiveCoupon`, request), null);
  return coupon?.id || coupon?.type ? coupon : null;
}
