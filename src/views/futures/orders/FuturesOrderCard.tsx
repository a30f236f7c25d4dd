import { SquarePen } from 'lucide-react';
import type { FuturesOrder } from '@/data/futures/orders';
import { useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { InReadingOrder } from '../labels/InReadingOrder';
import { type OrderActions, OrderCardFrame } from './OrderCardFrame';
import { orderTexts } from './orderTexts';

interface FuturesOrderCardProps extends OrderActions {
  readonly order: FuturesOrder;
  /** Called to edit the take profit and stop loss that the order passes on to its position. */
  readonly onEditTargets?: (() => void) | undefined;
}

/** Limit or market order that is open or partly filled. */
export function FuturesOrderCard({ order, onEditTargets, ...actions }: FuturesOrderCardProps) {
  const t = useText();
  const texts = orderTexts(order, useSymbol('future', order.symbol), t);
  const { base, quote } = texts;
  const targets = (
    <InReadingOrder>
      <span className="text-rise">{texts.takeProfit}</span>
      {' / '}
      <span className="text-fall">{texts.stopLoss}</span>
    </InReadingOrder>
  );
  return (
    <OrderCardFrame order={order} {...actions}>
      <LabelledValueGrid
        figures={[
          { label: `${t('trade_orderQuantity')} (${base})`, value: texts.quantity },
          { label: `${t('trade_orderPrice')} (${quote})`, value: texts.price },
          { label: `${t('trade_avgFillPrice')} (${quote})`, value: texts.averagePrice },
          { label: `${t('trade_filledQuantity')} (${base})`, value: texts.filled },
          {
            label: t('trade_tpsl'),
            value: onEditTargets ? (
              <PressableSurface
                aria-label={`${t('trade_tpsl')} ${texts.takeProfit} / ${texts.stopLoss}, ${t('trade_edit')}`}
                onClick={onEditTargets}
                className="touch-target inline-flex items-center gap-1 rounded"
              >
                {targets}
                <Icon icon={SquarePen} size={12} className="text-tertiary" />
              </PressableSurface>
            ) : (
              targets
            ),
          },
          {
            label: t('trade_reduceOnly'),
            value: order.open && t(order.open === 'OPEN' ? 'trade_orderNo' : 'trade_orderYes'),
          },
        ]}
      />
    </OrderCardFrame>
  );
}
