import { type FuturesOrder, OrderStatus, OrderTypeCode } from '@/data/futures/orders';
import { useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFormatters, orderTexts, RecordCard, sideOfOrder } from '@/views/futures';

const SETTLEMENT = 10;

/** Text keys by order type. Types that are in neither of these two tables are market orders. */
const TYPE_TEXTS: Readonly<Record<number, string>> = {
  [OrderTypeCode.goodTillCancelled]: 'trade_limitPrice',
  [OrderTypeCode.liquidation]: 'trade_adl',
  [SETTLEMENT]: 'trade_historyTradeTypeSystemDeliver',
};
const UNTRANSLATED_TYPES: Readonly<Record<number, string>> = {
  [OrderTypeCode.immediateOrCancel]: 'IOC',
  [OrderTypeCode.fillOrKill]: 'FOK',
  [OrderTypeCode.postOnly]: 'Post Only',
};

/** Limit or market order that was filled or cancelled. */
export function EndedOrderCard({ order }: { readonly order: FuturesOrder }) {
  const t = useText();
  const contract = useSymbol('future', order.symbol);
  const texts = orderTexts(order, contract, t);
  const format = contractFormatters(contract);
  const { base, quote } = texts;
  const { type, status } = order;
  const isForced = type === OrderTypeCode.liquidation;
  const profit = format.signedMoney(tryParseDecimal(order.realizedAmount));
  return (
    <RecordCard
      symbol={order.symbol}
      {...sideOfOrder(order)}
      marginMode={order.positionType}
      splitMode={order.mergeSplitMode}
      leverage={order.leverageLevel}
      state={`${UNTRANSLATED_TYPES[type] ?? t(TYPE_TEXTS[type] ?? 'trade_orderMarket')} · ${t(status === OrderStatus.filled ? 'trade_completed' : 'trade_cancelled')}`}
      time={order.ctime}
    >
      <LabelledValueGrid
        figures={[
          {
            label: `${t('trade_orderPrice')} (${quote})`,
            value: isForced ? format.price(tryParseDecimal(order.forcedPrice)) : texts.price,
          },
          {
            label: `${t('trade_avgFillPrice')} (${quote})`,
            value: isForced ? t('trade_orderMarket') : texts.averagePrice,
          },
          { label: `${t('trade_orderQuantity')} (${base})`, value: texts.quantity },
          { label: `${t('trade_filledQuantity')} (${base})`, value: texts.filled },
          {
            label: `${t('trade_realizedPnl')} (${quote})`,
            value: profit,
            valueClassName: signedValueColour(profit, 'text-secondary'),
          },
        ]}
      />
    </RecordCard>
  );
}
