import { useTicker } from '@/data/markets';
import type { SpotOrder } from '@/data/spot';
import { formatEpochMs } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PriceText } from '@/ui-kit/Price/PriceText';
import { OrderFillProgress } from '@/ui-kit/Progress/OrderFillProgress';
import { SymbolIcon, SymbolName, usePricePrecision } from '@/views/markets';
import { isSale, SideTag, TypeTag } from './CardTitle';
import { useOrderFigures } from './useOrderFigures';

interface OpenOrderCardProps {
  readonly order: SpotOrder;
  readonly onCancel: () => void;
}

/** An open order, with the current price for comparison. */
export function OpenOrderCard({ order, onCancel }: OpenOrderCardProps) {
  const t = useText();
  const { base, quote, ...figures } = useOrderFigures(order);
  const isPartlyFilled = toDecimalOrZero(order.dealVolume).gt(0);
  return (
    <Card className="overflow-clip">
      <OrderTitle order={order} />
      <div className="space-y-3 p-3">
        <LabelledValueGrid
          columns={2}
          figures={[
            { label: t('trade_currentPrice'), value: <CurrentPrice symbol={order.symbol} /> },
            { label: t('trade_orderPrice'), value: figures.price },
          ]}
        />
        <LabelledValueGrid
          figures={[
            { label: `${t('trade_avgFillPrice')} (${quote})`, value: figures.averagePrice },
            { label: `${t('trade_orderQuantity')} (${base})`, value: figures.quantity },
            { label: `${t('trade_fillAmount')} (${quote})`, value: figures.amount },
          ]}
        />
        <div className="flex items-center justify-between gap-3 border-t pt-3">
          {toDecimalOrZero(order.volume).gt(0) && (
            <OrderFillProgress
              side={isSale(order.side) ? 'sell' : 'buy'}
              filled={order.dealVolume}
              total={order.volume}
              state={
                isPartlyFilled && (
                  <span>
                    {t('trade_filledSoFar')} <bdi>{`${figures.filled} ${base}`}</bdi>
                  </span>
                )
              }
            />
          )}
          <Button
            kind="tonal"
            size="extraSmall"
            fit="loose"
            label={t('trade_cancelOrder')}
            onClick={onCancel}
            className="ms-auto"
          />
        </div>
      </div>
    </Card>
  );
}

const CurrentPrice = ({ symbol }: Pick<SpotOrder, 'symbol'>) => (
  <PriceText
    price={useTicker('spot', symbol, (ticker) => ticker?.close)}
    decimals={usePricePrecision('spot', symbol)}
  />
);

function OrderTitle({ order }: { readonly order: SpotOrder }) {
  const { symbol, side, type, ctime } = order;
  const [iconBackground, gradient] = isSale(side)
    ? ['bg-fall', 'from-fall/15']
    : ['bg-rise', 'from-rise/15'];
  return (
    <div
      className={`flex h-8 items-center gap-1.5 bg-linear-to-r to-60% to-transparent pe-3 rtl:bg-linear-to-l ${gradient}`}
    >
      <span className={`rounded-e-full py-0.5 ps-2 pe-0.5 ${iconBackground}`}>
        <SymbolIcon market="spot" symbol={symbol} size={20} />
      </span>
      <PressableSurface
        onClick={() => push('/coinKline/spot', { symbol })}
        className="touch-target min-w-0 rounded"
      >
        <SymbolName market="spot" symbol={symbol} className="text-14" />
      </PressableSurface>
      <span className="flex shrink-0 gap-1">
        <SideTag side={side} />
        <TypeTag type={type} />
      </span>
      <time dir="ltr" className="ms-auto shrink-0 text-10 text-tertiary tabular-nums">
        {formatEpochMs(ctime, 'MM-dd HH:mm:ss')}
      </time>
    </div>
  );
}
