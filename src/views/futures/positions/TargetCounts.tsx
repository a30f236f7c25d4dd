import type { FuturesPosition } from '@/data/futures/account';
import {
  type FuturesTriggerOrder,
  isTargetOf,
  TriggerKind,
  useFuturesTriggerOrders,
} from '@/data/futures/orders';
import { useText } from '@/texts';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { NONE } from '../labels/contractFigures';
import { InOrderOfLabel } from '../labels/InOrderOfLabel';

const cameWithOrder = ({ tpslScope }: FuturesTriggerOrder) => tpslScope === 'ORDER_FIXED_QTY';
const isTrailing = ({ triggerType }: FuturesTriggerOrder) => triggerType === TriggerKind.trailing;
const isForPart = (order: FuturesTriggerOrder) =>
  order.isBatch && !isTrailing(order) && !cameWithOrder(order);

/** How many targets came with orders, are for a part, or follow the price. Without any nothing is shown. */
export function TargetCounts({ position }: { readonly position: FuturesPosition }) {
  const t = useText();
  const targets = useFuturesTriggerOrders()?.filter(isTargetOf(position)) ?? [];
  const counts = [cameWithOrder, isForPart, isTrailing].map((kind) => targets.filter(kind).length);
  if (counts.every((count) => count === 0)) return null;
  return (
    <LabelFigure
      size="small"
      label={t('trade_positionTpslCountsLabel')}
      value={<InOrderOfLabel>{counts.map((count) => count || NONE).join(' / ')}</InOrderOfLabel>}
    />
  );
}
