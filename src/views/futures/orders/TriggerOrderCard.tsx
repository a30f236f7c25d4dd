import { type FuturesTriggerOrder, isTarget } from '@/data/futures/orders';
import { useSymbol } from '@/data/markets';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { ExpiryDate } from '../labels/ExpiryDate';
import { type OrderActions, OrderCardFrame } from './OrderCardFrame';
import { triggerOrderTexts, triggerText } from './orderTexts';
import { useTriggerDirection } from './useTypedTriggerDirection';

interface TriggerOrderCardProps extends OrderActions {
  readonly order: FuturesTriggerOrder;
}

/** Planned order, or target of a position, that waits for its trigger price. */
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
        <LabelledValueGrid
          columns={2}
          figures={[{ label: t('trade_type'), value: texts.type }, texts.trigger, ...amounts]}
        />
      ) : (
        <>
          <LabelledValue
            size="small"
            label={`${t('trade_triggerPrice')} (${quote})`}
            value={<TriggerPrice order={order} price={texts.triggerPrice} />}
          />
          <LabelledValueGrid figures={amounts} />
        </>
      )}
      <ExpiryDate at={order.expireTime} />
    </OrderCardFrame>
  );
}

interface TriggerPriceProps extends Pick<TriggerOrderCardProps, 'order'> {
  readonly price: string;
}

function TriggerPrice({ order, price }: TriggerPriceProps) {
  const t = useText();
  return triggerText(price, useTriggerDirection(order.symbol, order.triggerPrice), t);
}
