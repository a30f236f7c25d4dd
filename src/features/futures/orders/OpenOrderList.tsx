import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { useCancelFuturesOrders } from '@/views/futures';
import { OpenOrderCard } from './OpenOrderCard';
import type { useOpenOrdersOfKind } from './useOpenOrdersOfKind';

type Orders = NonNullable<ReturnType<typeof useOpenOrdersOfKind>>;

interface OpenOrderListProps {
  readonly orders: Orders;
  /** Whether a tap on a symbol switches to its contract. */
  readonly choosable?: boolean;
}

const idOf = ({ id }: Orders[number]) => id;

export function OpenOrderList({ orders, choosable = false }: OpenOrderListProps) {
  const { cancelOrder } = useCancelFuturesOrders();
  return (
    <VirtualList
      items={orders}
      idOf={idOf}
      rowHeight={200}
      gap={12}
      isSteady
      renderItem={(order) => (
        <OpenOrderCard choosable={choosable} order={order} onCancel={() => cancelOrder(order)} />
      )}
    />
  );
}
