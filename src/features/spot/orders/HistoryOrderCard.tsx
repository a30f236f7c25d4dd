import { LIMIT_ORDER, type SpotOrder } from '@/data/spot';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { OrderFillProgress } from '@/ui-kit/Progress/OrderFillProgress';
import { CardTitle, isSale, SideTag, TypeTag } from './CardTitle';
import { useOrderFigures } from './useOrderFigures';

/** An order that is closed or partly filled. */
export function HistoryOrderCard({ order }: { readonly order: SpotOrder }) {
  const t = useText();
  const { base, quote, ...figures } = useOrderFigures(order);
  const { symbol, side, type, ctime, statusText } = order;
  return (
    <Card className="space-y-3 p-3">
      <CardTitle
        symbol={symbol}
        time={ctime}
        tags={
          <>
            <SideTag side={side} />
            <TypeTag type={type} />
          </>
        }
      />
      <div className="flex items-end justify-between gap-3">
        <span dir="ltr" className="font-bold text-18 tabular-nums">
          {figures.averagePrice}
        </span>
        <OrderFillProgress
          side={isSale(side) ? 'sell' : 'buy'}
          filled={order.dealVolume}
          total={order.volume}
          state={statusText}
        />
      </div>
      <LabelledValueGrid
        figures={[
          {
            label: `${t('trade_price')} (${quote})`,
            value: type === LIMIT_ORDER ? figures.price : t('trade_orderMarket'),
          },
          { label: `${t('trade_quantity')} (${base})`, value: figures.quantity },
          { label: `${t('trade_filledSoFar')} (${base})`, value: figures.filled },
        ]}
      />
    </Card>
  );
}
