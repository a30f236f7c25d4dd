import { fetchRecords, type Page, type RecordSource, recordPages } from '@/data/paging';
import type { Action } from '@/data/sending';
import { formatDate } from '@/lib/dates';
import { anything, optional } from '@/lib/read';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';
import { dataOrThrow, get } from '@/net/http';
import { type Coupon, couponStatus, readCoupon } from './Coupon';

const ROOT = '/benefit/benefits';
/** Without them newer kinds are left out. */
const ALL_KINDS = { superTrialSupported: true, tradingBonusSupported: true };

export interface CouponFilter {
  /** Empty for all. */
  readonly type: string;
  readonly statuses: readonly CouponStatus[];
}

export const EVERYTHING: CouponFilter = { type: '', statuses: [] };

const couponSource = ({ type, statuses }: CouponFilter): RecordSource<Coupon> => ({
  path: `${ROOT}/getAllCoupon`,
  ask: ({ page, size }) => ({
    query: ALL_KINDS,
    body: {
      currentPage: page,
      pageSize: size,
      uaTime: formatDate(Date.now()),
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
  return dataOrThrow(await get(`${ROOT}/getCurrentActiveCoupon`, request), null);
}

/** One at a time: both change what the next one would find. */
export const SENDING = 'coupon';

const changeOf = (path: string, { id }: Coupon, find: Action<unknown>['find']) =>
  ({
    key: SENDING,
    method: 'GET',
    path,
    body: { couponId: id, ...ALL_KINDS },
    read: anything,
    find,
  }) satisfies Action<unknown>;

/** However many others there are. */
async function isClaimed({ id, type }: Coupon): Promise<boolean> {
  const source = couponSource({ type, statuses: [] });
  for (let page: number | null = 1; page !== null; ) {
    const { items, nextPage }: Page<Coupon> = await fetchRecords(source, { page });
    const coupon = items.find((one) => one.id === id);
    if (coupon) return couponStatus(coupon) !== 'pendingReceive';
    page = nextPage;
  }
  return false;
}

/** Takes what waits to be claimed. */
export const drawCoupon = (coupon: Coupon) =>
  changeOf(`${ROOT}/drawCoupon`, coupon, () => isClaimed(coupon));

export const activateCoupon = (coupon: Coupon) =>
  changeOf(
    `${ROOT}/activeCoupon`,
    coupon,
    async () => (await fetchActiveCoupon())?.id === coupon.id,
  );
