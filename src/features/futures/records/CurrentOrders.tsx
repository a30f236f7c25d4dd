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
import { AwaitedOrders } from '../orders/AwaitedOrders';
import { kindToOpen, listedKind, type OrderKind, type OrderListProps } from '../orders/orderKinds';
import { useWaitingOrders } from '../orders/useWaitingOrders';
import { WaitingOrderList } from '../orders/WaitingOrderList';
import { ContractFilter } from './ContractFilter';
import { FilteredRecords } from './FilteredRecords';
import { OrderKindFilter } from './OrderKindFilter';

/** All that waits. Live: an order comes when it is placed and goes when it is done. */
export function CurrentOrders({ first }: OrderListProps) {
  const t = useText();
  useLiveFuturesOrders();
  const [contract, setContract] = useState<Contract | null>(null);
  const [chosen, setKind] = useState<OrderKind | null>(first ?? null);
  const areKnown = [useOpenFuturesOrders(), useFuturesTriggerOrders()].every(Boolean);
  if (!chosen && areKnown) setKind(kindToOpen());
  const kind = chosen ?? listedKind.getState();
  const listed = useWaitingOrders(kind, contract?.symbol);
  const { cancelAllOrders } = useCancelFuturesOrders();
  return (
    <FilteredRecords
      list={
        <div className="page-scroller min-h-0 flex-1 overflow-y-auto">
          <div className="px-4 pt-3 pb-6">
            {!listed && <AwaitedOrders />}
            {listed?.length === 0 && <EmptyState className="py-20" />}
            {listed && listed.length > 0 && <WaitingOrderList orders={listed} />}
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
