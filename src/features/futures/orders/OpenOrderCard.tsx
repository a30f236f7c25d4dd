import {
  type FuturesOrder,
  type FuturesTriggerOrder,
  isPlanned,
  isTriggerOrder,
} from '@/data/futures/orders';
import {
  changeFuturesOrder,
  editOrderTargets,
  FuturesOrderCard,
  TriggerOrderCard,
} from '@/views/futures';

interface OpenOrderCardProps {
  readonly order: FuturesOrder | FuturesTriggerOrder;
  readonly onCancel: () => void;
  readonly canSelectContract?: boolean;
}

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
      onEditTargets={order.open === 'OPEN' ? () => editOrderTargets(order) : undefined}
    />
  );
}
