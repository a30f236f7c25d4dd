import { useState } from 'react';
import { type SpotOrder, useOpenSpotOrders, useSpotOrdersRetry, useSpotSymbol } from '@/data/spot';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { OpenOrderCard } from '../orders/OpenOrderCard';
import { useCancelOrders } from '../orders/useCancelOrders';

const orderId = ({ id }: SpotOrder) => id;

/** Lists the open orders. Updates automatically when an order is placed, filled or cancelled. */
export function OpenOrders() {
  const t = useText();
  const symbol = useSpotSymbol();
  const orders = useOpenSpotOrders();
  const { hasFailed, retry } = useSpotOrdersRetry();
  const [isOnlyThisPair, setOnlyThisPair] = useState(false);
  const visibleOrders = isOnlyThisPair
    ? orders?.filter((order) => order.symbol === symbol)
    : orders;
  const { cancelOrder, cancelAllOrders } = useCancelOrders();
  return (
    <>
      <div className="flex h-13 items-center justify-between gap-3">
        <CheckRow checked={isOnlyThisPair} onChange={setOnlyThisPair}>
          {t('trade_onlyShowCurrentPairs')}
        </CheckRow>
        <Button
          kind="tonal"
          size="extraSmall"
          fit="loose"
          label={t('trade_spotCancelAll')}
          aria-label={t('trade_cancelAll')}
          onClick={() => cancelAllOrders(isOnlyThisPair ? { symbol } : {})}
        />
      </div>
      {!visibleOrders && !hasFailed && <CardListSkeleton cards={1} className="py-3" />}
      {!visibleOrders && hasFailed && <FailedState onRetry={retry} className="py-10" />}
      {visibleOrders?.length === 0 && <EmptyState className="py-10" />}
      {visibleOrders && visibleOrders.length > 0 && (
        <VirtualList
          items={visibleOrders}
          idOf={orderId}
          rowHeight={190}
          gap={12}
          ignoresTapsOnMovedRows
          renderItem={(order) => (
            <OpenOrderCard order={order} onCancel={() => cancelOrder(order)} />
          )}
        />
      )}
    </>
  );
}
