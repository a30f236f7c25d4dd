import { numberedPage, type Page, pagedQuery } from '@/data/paging';
import type { Action } from '@/data/sending';
import { formatDate } from '@/lib/dates';
import { anything, integerOrNull, list, optional, record } from '@/lib/read';
import { COUPON_STATUS, type CouponStatus } from '@/lib/rewards';
import { dataOrThrow, get, post } from '@/net/http';
import { type Coupon, couponStatus, readCoupon, readCoupons } from './Coupon';

const ROOT = '/benefit/benefits';
/** Without them newer kinds are left out. */
const ALL_KINDS = { superTrialSupported: true, tradingBonusSupported: true };
const SIZE = 10;

export interface CouponFilter {
  /** Empty for all. */
  readonly type: string;
  readonly statuses: readonly CouponStatus[];
}

export const EVERYTHING: CouponFilter = { type: '', statuses: [] };

const readPage = record({ items: list(anything), totalNum: integerOrNull });

async function fetchCoupons({ type, statuses }: CouponFilter, page = 1, signal?: AbortSignal) {
  const body = {
    currentPage: page,
    pageSize: SIZE,
    uaTime: formatDate(Date.now()),
    ...(type && { type }),
    ...(statuses.length > 0 && { status: statuses.map((status) => COUPON_STATUS[status]) }),
  };
  const request = { query: ALL_KINDS, body, read: readPage, ...(signal && { signal }) };
  const { items } = dataOrThrow(await post(`${ROOT}/getAllCoupon`, request));
  return {
    items: readCoupons(items),
    nextPage: numberedPage(items, { page, size: SIZE }).nextPage,
  };
}

/** For `invalidateQueries`, after one has changed. */
export const couponLists = { queryKey: ['coupons'] };

export const couponList = (filter: CouponFilter) =>
  pagedQuery({
    queryKey: [...couponLists.queryKey, filter],
    firstPage: 1,
    idOf: ({ id }: Coupon) => id,
    staleTime: 0,
    load: (page, signal) => fetchCoupons(filter, page, signal),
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
  for (let page: number | null = 1; page !== null; ) {
    const { items, nextPage }: Page<Coupon> = await fetchCoupons({ type, statuses: [] }, page);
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
