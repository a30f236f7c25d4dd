import { ArrowLeftRight } from 'lucide-react';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { openSpotTransferPage } from './openSpotTransferPage';
import type { SpotFormProps } from './SideAndType';

const DEFAULT_DECIMALS = 6;
const FEE_DECIMALS = 8;

/** Shows the available balance, the maximum that it can buy or sell, and the fee of the order. */
export function OrderFigures({ form }: SpotFormProps) {
  const t = useText();
  const { isBuy, base, quote, sideCoin, balance, maxTradable, fee, feeCoin } = form;
  const balanceDecimals = useCoin(sideCoin)?.showPrecision ?? DEFAULT_DECIMALS;
  const received = isBuy
    ? { coin: base, decimals: form.quantityPrecision }
    : { coin: quote, decimals: form.amountPrecision };
  const format = (value: string | null | undefined, decimals: number) =>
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
            {`${format(balance?.normalBalance, balanceDecimals)} ${isBuy ? quote : base}`}
            <Icon icon={ArrowLeftRight} size={12} className="text-accent" />
          </PressableSurface>
        }
      />
      <LabelledValue
        size="small"
        label={t(isBuy ? 'trade_canBuy' : 'trade_canSell')}
        value={`${format(maxTradable, received.decimals)} ${received.coin}`}
      />
      <LabelledValue
        size="small"
        label={t('trade_estFee')}
        value={`${format(fee, FEE_DECIMALS)} ${feeCoin}`}
      />
    </div>
  );
}
