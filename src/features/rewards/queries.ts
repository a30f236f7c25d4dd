import { pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { deviceTime } from '@/data/security';
import { optional } from '@/lib/read';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';
import { dataOrThrow, get } from '@/net/http';
import { type Coupon, readCoupon } from './Coupon';

export const BENEFITS_PATH = '/benefit/benefits';
/** Without these parameters, the exchange leaves out coupons of newer types. */
export const ALL_KINDS_PARAMS = { superTrialSupported: true, tradingBonusSupported: true };

export interface CouponFilter {
  /** Empty for all types. */
  readonly type: string;
  readonly statuses: readonly CouponStatus[];
}

export const NO_COUPON_FILTER: CouponFilter = { type: '', statuses: [] };

export const couponSource = ({ type, statuses }: CouponFilter): RecordSource<Coupon> => ({
  path: `${BENEFITS_PATH}/getAllCoupon`,
  request: ({ page, size }) => ({
    query: ALL_KINDS_PARAMS,
    body: {
      currentPage: page,
      pageSize: size,
      uaTime: deviceTime(),
      ...(type && { type }),
      ...(statuses.length > 0 && { status: statuses.map((status) => COUPON_STATUS[status]) }),
    },
  }),
  listField: 'items',
  read: readCoupon,
  size: 10,
});

/** Pass this to `invalidateQueries` after a coupon has changed. */
export const couponQueryFilters = { queryKey: ['coupons'] };

export const couponsQuery = (filter: CouponFilter) =>
  pagedRecordsQuery({
    queryKey: [...couponQueryFilters.queryKey, filter],
    idOf: ({ id }) => id,
    ...couponSource(filter),
  });

/** Returns the coupon in use, or null if there is none. */
export async function fetchActiveCoupon(): Promise<Coupon | null> {
  const request = { query: ALL_KINDS_PARAMS, read: optional(readCoupon) };
  const coupon = dataOrThrow(await get(`${BENEFITS_PATH}/getCurrentActiveCoupon`, request), null);
  return coupon?.id || coupon?.type ? coupon : null;
}
