import { HIDDEN_AMOUNT, useAmountsHidden } from '@/data/assets/display';
import { type FuturesPosition, useFuturesPositions } from '@/data/futures/account';
import { useLiveFuturesOrders } from '@/data/futures/orders';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { VirtualList } from '@/ui-kit/VirtualList/VirtualList';
import { PositionCard, PositionTitleRow } from '@/views/futures';

const idOf = ({ id }: FuturesPosition) => id;

/** Open positions in all contracts. */
export function PositionList() {
  useLiveFuturesOrders();
  const positions = useFuturesPositions();
  const isHidden = useAmountsHidden();
  if (!positions) return <CardListSkeleton cards={2} rows={1} />;
  if (positions.length === 0) return <EmptyState className="py-12" />;
  return (
    <div className="px-4 py-3">
      <VirtualList
        items={positions}
        idOf={idOf}
        rowHeight={149}
        gap={12}
        ignoresTapsOnMovedRows
        renderItem={(position) =>
          isHidden ? <HiddenPosition position={position} /> : <PositionCard position={position} />
        }
      />
    </div>
  );
}

/** Position without its amounts, for users who have hidden them. */
function HiddenPosition({ position }: { readonly position: FuturesPosition }) {
  const t = useText();
  const { symbol, orderSide, positionType, mergeSplitMode, leverageLevel } = position;
  return (
    <Card className="space-y-3 p-3">
      <PositionTitleRow
        symbol={symbol}
        buys={orderSide === 'BUY'}
        marginMode={positionType}
        splitMode={mergeSplitMode}
        leverage={leverageLevel}
      />
      <LabelledValueGrid
        figures={['trade_quantity', 'trade_margin', 'trade_unrealPnl'].map((key) => ({
          label: t(key),
          value: HIDDEN_AMOUNT,
        }))}
      />
    </Card>
  );
}
