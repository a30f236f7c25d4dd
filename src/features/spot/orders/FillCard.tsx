import { useCoinLabel } from '@/data/assets/display';
import type { SpotFill } from '@/data/spot';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { CardTitle, isSale, SideTag } from './CardTitle';
import { usePairFormat } from './useOrderFigures';

const FEE_DECIMALS = 8;

/** A trade that has filled one of the user's orders, or part of it. */
export function FillCard({ fill }: { readonly fill: SpotFill }) {
  const t = useText();
  const { baseCoin, quoteCoin, price, volume, trendSide } = fill;
  const symbol = baseCoin + quoteCoin;
  const format = usePairFormat(symbol);
  const [base, quote] = [useCoinLabel(baseCoin), useCoinLabel(quoteCoin)];
  const [fee, feeCoin] = isSale(trendSide)
    ? [fill.sellFee, fill.sellFeeCoin]
    : [fill.buyFee, fill.buyFeeCoin];
  const feeUnit = useCoinLabel(feeCoin);
  return (
    <Card className="space-y-3 p-3">
      <CardTitle symbol={symbol} time={fill.ctime} tags={<SideTag side={trendSide} />} />
      <span dir="ltr" className="block font-bold text-18 tabular-nums">
        {format.price(price)}
      </span>
      <LabelledValueGrid
        figures={[
          { label: `${t('trade_quantity')} (${base})`, value: volume && format.quantity(volume) },
          {
            label: `${t('trade_fee')} (${feeUnit})`,
            value: fee && formatDecimal(fee, FEE_DECIMALS),
          },
          {
            label: `${t('trade_fillAmount')} (${quote})`,
            value: price && volume && format.money(new Decimal(price).times(volume)),
          },
        ]}
      />
    </Card>
  );
}
