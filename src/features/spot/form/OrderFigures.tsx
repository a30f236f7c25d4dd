import { ArrowLeftRight } from 'lucide-react';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openSpotTransferPage } from './openSpotTransferPage';
import type { FormProps } from './SideAndType';

const USUAL_PLACES = 6;
const FEE_PLACES = 8;

/** Shows the available balance, the maximum that it can buy or sell, and the fee of the order. */
export function OrderFigures({ form }: FormProps) {
  const t = useText();
  const { isBuy, base, quote, sideCoin, balance, mostTradable, fee, feeCoin } = form;
  const places = useCoin(sideCoin)?.showPrecision ?? USUAL_PLACES;
  const received = isBuy
    ? { coin: base, places: form.quantityPrecision }
    : { coin: quote, places: form.amountPrecision };
  const shown = (value: string | null | undefined, decimals: number) =>
    value ? formatDecimal(value, decimals) : '--';
  return (
    <div className="-my-1">
      <LabelledValue
        size="small"
        label={t('trade_available')}
        value={
          <PressableSurface
            onClick={() => openSpotTransferPage(sideCoin)}
            className="touch-target inline-flex items-center gap-1 rounded text-end"
          >
            {`${shown(balance?.normalBalance, places)} ${isBuy ? quote : base}`}
            <Icon icon={ArrowLeftRight} size={12} className="text-accent" />
          </PressableSurface>
        }
      />
      <LabelledValue
        size="small"
        label={t(isBuy ? 'trade_canBuy' : 'trade_canSell')}
        value={`${shown(mostTradable, received.places)} ${received.coin}`}
      />
      <LabelledValue
        size="small"
        label={t('trade_estFee')}
        value={`${shown(fee, FEE_PLACES)} ${feeCoin}`}
      />
    </div>
  );
}
