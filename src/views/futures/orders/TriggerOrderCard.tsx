import { type FuturesTriggerOrder, isTarget } from '@/data/futures/orders';
import { useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { EndDay } from '../labels/EndDay';
import { type OrderActions, OrderCardFrame } from './OrderCardFrame';
import { triggerOrderTexts, triggerText } from './orderTexts';
import { useLiveWay } from './useWayToTrigger';

interface TriggerOrderCardProps extends OrderActions {
  readonly order: FuturesTriggerOrder;
}

/** A planned order, or a target of a position, that waits for its price. */
export function TriggerOrderCard({ order, ...actions }: TriggerOrderCardProps) {
  const t = useText();
  const texts = triggerOrderTexts(order, useSymbol('future', order.symbol), t);
  const { base, quote } = texts;
  const amounts = [
    { label: `${t('trade_orderQuantity')} (${base})`, value: texts.quantity },
    { label: `${t('trade_orderPrice')} (${quote})`, value: texts.price },
    {
      label: t('trade_reduceOnly'),
      value: order.open && t(order.open === 'OPEN' ? 'trade_orderNo' : 'trade_orderYes'),
    },
  ];
  return (
    <OrderCardFrame order={order} {...actions}>
      {isTarget(order) ? (
        <FigureGrid
          columns={2}
          figures={[{ label: t('trade_type'), value: texts.type }, texts.trigger, ...amounts]}
        />
      ) : (
        <>
          <LabelFigure
            size="small"
            label={`${t('trade_triggerPrice')} (${quote})`}
            value={<AwaitedPrice order={order} price={texts.triggerPrice} />}
          />
          <FigureGrid figures={amounts} />
        </>
      )}
      <EndDay at={order.expireTime} />
    </OrderCardFrame>
  );
}

interface AwaitedPriceProps extends Pick<TriggerOrderCardProps, 'order'> {
  readonly price: string;
}

function AwaitedPrice({ order, price }: AwaitedPriceProps) {
  const t = useText();
  return triggerText(price, useLiveWay(order.symbol, order.triggerPrice), t);
}
