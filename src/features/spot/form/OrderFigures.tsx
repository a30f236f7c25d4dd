import { ArrowLeftRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { openTransfer } from './openTransfer';
import type { FormProps } from './SideAndType';

const USUAL_PLACES = 6;
const FEE_PLACES = 8;
/** In pixels: a long number is rather small than cut. */
const SMALLEST = 7;

/** What the user has, what can be had for it, and what the order costs. */
export function OrderFigures({ form }: FormProps) {
  const t = useText();
  const { isBuy, base, quote, sideCoin, balance, mostTradable, fee, feeCoin } = form;
  const places = useCoin(sideCoin)?.showPrecision ?? USUAL_PLACES;
  const received = isBuy
    ? { coin: base, places: form.quantityPrecision }
    : { coin: quote, places: form.pricePrecision };
  const shown = (value: string | null | undefined, decimals: number) =>
    value ? formatDecimal(value, decimals) : '--';
  return (
    <dl className="space-y-1 text-11">
      <Figure label={t('trade_available')}>
        <PressableSurface
          onClick={() => openTransfer(sideCoin)}
          className="touch-target flex min-w-0 items-center gap-1 rounded"
        >
          <ShrinkText min={SMALLEST}>
            {`${shown(balance?.normalBalance, places)} ${sideCoin}`}
          </ShrinkText>
          <Icon icon={ArrowLeftRight} size={12} className="shrink-0 text-accent" />
        </PressableSurface>
      </Figure>
      <Figure label={t(isBuy ? 'trade_canBuy' : 'trade_canSell')}>
        <ShrinkText min={SMALLEST}>
          {`${shown(mostTradable, received.places)} ${received.coin}`}
        </ShrinkText>
      </Figure>
      <Figure label={t('trade_estFee')}>
        <ShrinkText min={SMALLEST}>{`${shown(fee, FEE_PLACES)} ${feeCoin}`}</ShrinkText>
      </Figure>
    </dl>
  );
}

const Figure = ({ label, children }: { readonly label: string; readonly children: ReactNode }) => (
  <div className="flex justify-between gap-2">
    <dt className="shrink-0 text-tertiary">{label}</dt>
    <dd dir="ltr" className="flex min-w-0 tabular-nums">
      {children}
    </dd>
  </div>
);
