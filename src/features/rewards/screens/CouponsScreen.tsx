/*
 * Shows the user's coupons in a grid that loads page by page, with a filter in the navigation bar
 * and pull to refresh. The filter is state of this screen and part of the query, so a new choice
 * switches to another list. A card's button leads to `redeem`, and `busyId` comes back to mark the
 * card concerned.
 */
import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { usePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardGridSkeleton } from '@/ui-kit/Skeleton/CardGridSkeleton';
import { CouponCard } from '../list/CouponCard';
import { chooseCouponFilter } from '../list/chooseCouponFilter';
import { couponsQuery, NO_COUPON_FILTER } from '../queries';
import { useRedeemCoupon } from '../use/useRedeemCoupon';

const GAP = 12;
/**
 * Determines the number of columns, of which there are at least 2. A width of 390 gives 370 / 262
 * = 1.4, so 2 columns; 1024 gives 1004 / 262 = 3.8, so 4. Rounding up is what keeps the cards
 * below this width, and the gap is added because each column but the last is followed by one.
 */
const MAX_CARD_WIDTH = 250;

/** Lists the coupons that the user has received for futures trading. */
export function CouponsScreen() {
  const t = useText();
  const [filter, setFilter] = useState(NO_COUPON_FILTER);
  // The filter is in the query key, so each filter has its own cached pages, and pulling to
  // refresh concerns the list on display.
  const coupons = usePagedList(couponsQuery(filter));
  const { busyId, redeem } = useRedeemCoupon();

  async function changeFilter() {
    // Without a result, the current filter stays. A filter that was reset still gets through this
    // check, since an object with empty fields is truthy.
    const chosenFilter = await chooseCouponFilter(filter);
    if (chosenFilter) setFilter(chosenFilter);
  }
  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('growth_center')}
          trailing={
            <NavigationBarAction
              icon={Funnel}
              label={t('growth_couponFilter')}
              onClick={changeFilter}
            />
          }
        />
      }
      padding="none"
      scroll={false}
    >
      <PullToRefresh onRefresh={coupons.refresh}>
        <div className="px-4 pt-3">
          <h2 className="pb-3 font-bold text-16">{t('growth_myCard')}</h2>
          <PagedItems
            {...coupons}
            columns={Math.max(2, Math.ceil((innerWidth - 20) / (MAX_CARD_WIDTH + GAP)))}
            gap={GAP}
            rowHeight={290}
            ignoresTapsOnMovedRows
            loading={<CardGridSkeleton />}
            empty={<EmptyState text={t('growth_noData')} className="py-20" />}
            renderItem={(coupon) => (
              <CouponCard
                coupon={coupon}
                isBusy={busyId === coupon.id}
                onUse={() => redeem(coupon)}
              />
            )}
          />
        </div>
      </PullToRefresh>
    </PageFrame>
  );
}
