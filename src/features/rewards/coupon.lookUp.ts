import { everyRecord } from '@/data/paging';
import { lookUp, titleWith } from '@/data/sending';
import { formatSum } from '@/lib/numbers';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type Coupon, couponStatus, isLive } from './Coupon';
import { kindText } from './couponTexts';
import { couponSource, fetchActiveCoupon } from './queries';

/** However many others there are. */
async function isClaimed({ id, type }: Pick<Coupon, 'id' | 'type'>): Promise<boolean> {
  for await (const coupon of everyRecord(couponSource({ type, statuses: [] }))) {
    // One that ran out before it was claimed is no longer pending either.
    if (coupon.id === id) return isLive(coupon) && couponStatus(coupon) !== 'pendingReceive';
  }
  return false;
}

interface Changed extends Pick<Coupon, 'id' | 'type'> {
  /** Its value in USDT. */
  readonly shown?: string | null;
}

/** "Activate coupon (Trial funds, 50 USDT)" */
const titleOf =
  (key: string) =>
  ({ type, shown }: Changed) =>
    titleWith(l10nTranslate(key), kindText({ type }), shown && formatSum(shown, 'USDT'));

const openRecords = () => push('/userCarCenter');

export const findClaimed = lookUp('claimedCoupon', {
  title: titleOf('sending_reward'),
  openRecords,
  find: isClaimed,
});

export const findActivated = lookUp('activatedCoupon', {
  title: titleOf('sending_couponActivation'),
  openRecords,
  find: async ({ id }) => (await fetchActiveCoupon())?.id === id,
});
