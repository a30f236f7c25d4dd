import { type FuturesOrder, OrderCode, OrderStatus } from '@/data/futures/orders';
import { useSymbol } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { useText } from '@/texts';
import { FigureGrid } from '@/ui-kit/LabelFigure/FigureGrid';
import { signedValueColour } from '@/ui-kit/theme/priceColours';
import { contractFigures, orderTexts, RecordCard, sideOfOrder } from '@/views/futures';

const SETTLEMENT = 10;

/** Kinds that have no name of their own were carried out at market. */
const TYPE_WORDS: Readonly<Record<number, string>> = {
  [OrderCode.goodTillCancelled]: 'trade_limitPrice',
  [OrderCode.liquidation]: 'trade_adl',
  [SETTLEMENT]: 'trade_historyTradeTypeSystemDeliver',
};
const TYPE_NAMES: Readonly<Record<number, string>> = {
  [OrderCode.immediateOrCancel]: 'IOC',
  [OrderCode.fillOrKill]: 'FOK',
  [OrderCode.postOnly]: 'Post Only',
};

/** A limit or market order that was filled or taken back. */
export function EndedOrderCard({ order }: { readonly order: FuturesOrder }) {
  const t = useText();
  const contract = useSymbol('future', order.symbol);
  const texts = orderTexts(order, contract, t);
  const figures = contractFigures(contract);
  const { base, quote } = texts;
  const { type, status } = order;
  const isForced = type === OrderCode.liquidation;
  const profit = figures.signedMoney(tryParseDecimal(order.realizedAmount));
  return (
    <RecordCard
      symbol={order.symbol}
      {...sideOfOrder(order)}
      marginMode={order.positionType}
      splitMode={order.mergeSplitMode}
      leverage={order.leverageLevel}
      state={`${TYPE_NAMES[type] ?? t(TYPE_WORDS[type] ?? 'trade_orderMarket')} · ${t(status === OrderStatus.filled ? 'trade_completed' : 'trade_cancelled')}`}
      time={order.ctime}
    >
      <FigureGrid
        figures={[
          {
            label: `${t('trade_orderPrice')} (${quote})`,
            value: isForced ? figures.price(tryParseDecimal(order.forcedPrice)) : texts.price,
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
