import { everyRecord } from '@/data/paging';
import { lookUp } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type Coupon, couponStatus, isLive } from './Coupon';
import { couponSource, fetchActiveCoupon } from './queries';

/** However many others there are. */
async function isClaimed({ id, type }: Pick<Coupon, 'id' | 'type'>): Promise<boolean> {
  for await (const coupon of everyRecord(couponSource({ type, statuses: [] }))) {
    // One that ran out before it was claimed is no longer pending either.
    if (coupon.id === id) return isLive(coupon) && couponStatus(coupon) !== 'pendingReceive';
  }
  return false;
}

const shared = {
  title: () => l10nTranslate('sending_reward'),
  openRecords: () => push('/userCarCenter'),
};

export const findClaimed = lookUp('claimedCoupon', { ...shared, find: isClaimed });

export const findActivated = lookUp('activatedCoupon', {
  ...shared,
  find: async ({ id }: Pick<Coupon, 'id'>) => (await fetchActiveCoupon())?.id === id,
});
