import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { useCancelFuturesOrders } from '@/views/futures';
import { OpenOrderCard } from './OpenOrderCard';
import type { useWaitingOrders } from './useWaitingOrders';

type Orders = NonNullable<ReturnType<typeof useWaitingOrders>>;

interface WaitingOrderListProps {
  readonly orders: Orders;
  /** A tap on a symbol chooses it. */
  readonly choosable?: boolean;
}

const idOf = ({ id }: Orders[number]) => id;

/** Some orders that wait, each with its way to be changed and canceled. */
export function WaitingOrderList({ orders, choosable = false }: WaitingOrderListProps) {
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
