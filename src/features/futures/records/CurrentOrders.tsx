import { useState } from 'react';
import type { Contract } from '@/data/futures/account';
import {
  useFuturesTriggerOrders,
  useLiveFuturesOrders,
  useOpenFuturesOrders,
} from '@/data/futures/orders';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { useCancelFuturesOrders } from '@/views/futures';
import { OpenOrderList } from '../orders/OpenOrderList';
import { OrdersPlaceholder } from '../orders/OrdersPlaceholder';
import {
  initialOrderKind,
  type OrderKind,
  type OrderListProps,
  selectedOrderKind,
} from '../orders/orderKinds';
import { useOpenOrdersOfKind } from '../orders/useOpenOrdersOfKind';
import { ContractFilter } from './ContractFilter';
import { FilteredRecords } from './FilteredRecords';
import { OrderKindFilter } from './OrderKindFilter';

/** Live list of all open orders. */
export function CurrentOrders({ initialKind }: OrderListProps) {
  const t = useText();
  useLiveFuturesOrders();
  const [contract, setContract] = useState<Contract | null>(null);
  const [selectedKind, setKind] = useState<OrderKind | null>(initialKind ?? null);
  const areLoaded = [useOpenFuturesOrders(), useFuturesTriggerOrders()].every(Boolean);
  if (!selectedKind && areLoaded) setKind(initialOrderKind());
  const kind = selectedKind ?? selectedOrderKind.getState();
  const orders = useOpenOrdersOfKind(kind, contract?.symbol);
  const { cancelAllOrders } = useCancelFuturesOrders();
  return (
    <FilteredRecords
      list={
        <div className="page-scroller min-h-0 flex-1 overflow-y-auto">
          <div className="px-4 pt-3 pb-6">
            {!orders && <OrdersPlaceholder />}
            {orders?.length === 0 && <EmptyState className="py-20" />}
            {orders && orders.length > 0 && <OpenOrderList orders={orders} />}
          </div>
        </div>
      }
    >
      <ContractFilter contract={contract} onChange={setContract} />
      <OrderKindFilter kind={kind} onChange={setKind} />
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        label={t('trade_cancelAll')}
        onClick={() => cancelAllOrders(contract?.record.id)}
        className="ms-auto"
      />
    </FilteredRecords>
  );
}
