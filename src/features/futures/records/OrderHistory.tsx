import { useState } from 'react';
import type { Contract } from '@/data/futures/account';
import { futuresOrderHistoryQuery, triggerOrderHistoryQuery } from '@/data/futures/orders';
import { useLivePagedList } from '@/data/paging';
import { RecordList } from '@/views/records';
import type { OrderKind, OrderListProps } from '../orders/orderKinds';
import { ContractFilter } from './ContractFilter';
import { EndedOrderCard } from './EndedOrderCard';
import { EndedTriggerCard } from './EndedTriggerCard';
import { FilteredRecords } from './FilteredRecords';
import { OrderKindFilter } from './OrderKindFilter';

/** Orders that were filled or cancelled, or have expired. */
export function OrderHistory({ initialKind = 'limitMarket' }: OrderListProps) {
  const [contract, setContract] = useState<Contract | null>(null);
  const [kind, setKind] = useState<OrderKind>(initialKind);
  const contractId = contract?.record.id;
  return (
    <FilteredRecords
      list={
        kind === 'limitMarket' ? (
          <EndedOrders contractId={contractId} />
        ) : (
          <EndedTriggers kind={kind === 'tpSl' ? 'targets' : 'plans'} contractId={contractId} />
        )
      }
    >
      <ContractFilter contract={contract} onChange={setContract} />
      <OrderKindFilter kind={kind} onChange={setKind} />
    </FilteredRecords>
  );
}

const EndedOrders = ({ contractId }: { readonly contractId: number | undefined }) => (
  <RecordList
    {...useLivePagedList(futuresOrderHistoryQuery(contractId))}
    renderItem={(order) => <EndedOrderCard order={order} />}
  />
);

interface EndedTriggersProps {
  readonly kind: 'targets' | 'plans';
  readonly contractId: number | undefined;
}

const EndedTriggers = ({ kind, contractId }: EndedTriggersProps) => (
  <RecordList
    {...useLivePagedList(triggerOrderHistoryQuery(kind, contractId))}
    renderItem={(order) => <EndedTriggerCard order={order} />}
  />
);
