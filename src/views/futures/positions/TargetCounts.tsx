/*
 * Picks the trigger orders that are targets of one position, counts them with three predicates and
 * joins the counts in one labelled line. The order of the predicates is the order of the numbers
 * on screen.
 */
import type { FuturesPosition } from '@/data/futures/account';
import {
  type FuturesTriggerOrder,
  isTargetOf,
  TriggerKind,
  useFuturesTriggerOrders,
} from '@/data/futures/orders';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NONE } from '../labels/contractFormatters';
import { InReadingOrder } from '../labels/InReadingOrder';

const isFromOrder = ({ tpslScope }: FuturesTriggerOrder) => tpslScope === 'ORDER_FIXED_QTY';
const isTrailing = ({ triggerType }: FuturesTriggerOrder) => triggerType === TriggerKind.trailing;
/**
 * Leaves out the other two kinds, so that a batch trigger which is also trailing or from an order
 * isn't counted twice.
 */
const isForPart = (order: FuturesTriggerOrder) =>
  order.isBatch && !isTrailing(order) && !isFromOrder(order);

/**
 * Numbers of three kinds of targets: set together with an order, for a part of the position, and
 * trailing stops. Hidden if there are none.
 */
export function TargetCounts({ position }: { readonly position: FuturesPosition }) {
  const t = useText();
  // Without a loaded list there are no targets, so all counts are 0 and nothing is rendered.
  const targets = useFuturesTriggerOrders()?.filter(isTargetOf(position)) ?? [];
  const counts = [isFromOrder, isForPart, isTrailing].map(
    (matches) => targets.filter(matches).length,
  );
  // Checked before zeros are replaced: counts of 0, 2 and 0 are displayed as `NONE / 2 / NONE`.
  if (counts.every((count) => count === 0)) return null;
  return (
    <LabelledValue
      size="small"
      label={t('trade_positionTpslCountsLabel')}
      value={<InReadingOrder>{counts.map((count) => count || NONE).join(' / ')}</InReadingOrder>}
    />
  );
}
