import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { useCancelFuturesOrders } from '@/views/futures';
import { OpenOrderCard } from './OpenOrderCard';
import type { useOpenOrdersOfKind } from './useOpenOrdersOfKind';

type Orders = NonNullable<ReturnType<typeof useOpenOrdersOfKind>>;

interface OpenOrderListProps {
  readonly orders: Orders;
  /** Whether a tap on a contract's name selects the contract for trading. */
  readonly canSelectContract?: boolean;
}

const idOf = ({ id }: Orders[number]) => id;

export function OpenOrderList({ orders, canSelectContract = false }: OpenOrderListProps) {
  const { cancelOrder } = useCancelFuturesOrders();
  return (
    <VirtualList
      items={orders}
      idOf={idOf}
      rowHeight={200}
      gap={12}
      ignoresTapsOnMovedRows
      renderItem={(order) => (
        <OpenOrderCard
          canSelectContract={canSelectContract}
          order={order}
          onCancel={() => cancelOrder(order)}
        />
      )}
    />
  );
}
