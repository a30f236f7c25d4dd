import { everyRecord } from '@/data/paging';
import { defineLookUp, titleWith } from '@/data/sending';
import { formatCoinAmount } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type Coupon, couponStatus, hasUsableStatus } from './Coupon';
import { kindText } from './couponTexts';
import { couponSource, fetchActiveCoupon } from './queries';

/** Searches all pages of the coupon list. */
async function isClaimed({ id, type }: Pick<Coupon, 'id' | 'type'>): Promise<boolean> {
  for await (const coupon of everyRecord(couponSource({ type, statuses: [] }))) {
    // A coupon that expired before it was claimed isn't pending either, so check its status, too.
    if (coupon.id === id)
      return hasUsableStatus(coupon) && couponStatus(coupon) !== 'pendingReceive';
  }
  return false;
}

interface ChangedCoupon extends Pick<Coupon, 'id' | 'type'> {
  /** Value in USDT, displayed to the user. */
  readonly shown?: string | null;
}

/** Returns, for example, "Activate coupon (Trial funds, 50 USDT)". */
const titleOf =
  (key: string) =>
  ({ type, shown }: ChangedCoupon) =>
    titleWith(l10nTranslate(key), kindText({ type }), shown && formatCoinAmount(shown, 'USDT'));

const openRecords = () => push('/userCarCenter');

export const claimedCouponLookUp = defineLookUp('claimedCoupon', {
  title: titleOf('sending_reward'),
  openRecords,
  find: isClaimed,
});

export const activatedCouponLookUp = defineLookUp('activatedCoupon', {
  title: titleOf('sending_couponActivation'),
  openRecords,
  find: async ({ id }) => (await fetchActiveCoupon())?.id === id,
});
