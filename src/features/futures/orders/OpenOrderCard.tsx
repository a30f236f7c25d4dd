import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isPlanned,
  isTriggerOrder,
} from '@/data/futures/orders';
import {
  changeFuturesOrder,
  FuturesOrderCard,
  openOrderTargets,
  TriggerOrderCard,
} from '@/views/futures';

interface OpenOrderCardProps {
  readonly order: FuturesOrder | FuturesTriggerOrder;
  readonly onCancel: () => void;
  readonly choosable?: boolean;
}

/** An order that waits, with all that can be done about it. */
export function OpenOrderCard({ order, ...actions }: OpenOrderCardProps) {
  const change = () => changeFuturesOrder(order);
  if (isTriggerOrder(order)) {
    return (
      <TriggerOrderCard order={order} {...actions} onEdit={isPlanned(order) ? change : undefined} />
    );
  }
  return (
    <FuturesOrderCard
      order={order}
      {...actions}
      onEdit={change}
      onTargets={order.open === 'OPEN' ? () => openOrderTargets(order) : undefined}
    />
  );
}
