import { useAmountMask } from '@/data/assets/display';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { moneyText, topUpTypeText } from './recordTexts';
import { TopUpStateLabel } from './TopUpStateLabel';
import type { CardTopUp } from './topUps';
import { useTopUpTapHandler } from './useTopUpTapHandler';

interface TopUpRowProps {
  readonly cardNo: string;
  readonly topUp: CardTopUp;
  /**
   * What the row shows besides the amount. Lists of top-ups show the fee. Lists that also contain
   * the card's opening fee show the type.
   */
  readonly detail: 'fee' | 'type';
}

export function TopUpRow({ cardNo, topUp, detail }: TopUpRowProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  const open = useTopUpTapHandler(topUp, cardNo);
  const { rechargeAmount, fee, paymentCoinSymbol: coin, rechargeTime } = topUp;
  const amount =
    rechargeAmount === null ? '--' : `${formatDecimal(rechargeAmount, 2)} ${coin}`.trim();
  return (
    <PressableSurface
      onClick={open}
      disabled={!open}
      className="block w-full space-y-1.5 border-b px-4 py-3.5 text-start"
    >
      <LabelledValue
        label={detail === 'fee' ? t('assets_rechargePrice') : topUpTypeText(topUp, t)}
        value={maskAmount(amount)}
        valueClassName="font-bold"
      />
      {detail === 'fee' && (
        <LabelledValue
          size="small"
          label={t('assets_rechargeOnlyFee')}
          value={maskAmount(moneyText(fee, coin))}
        />
      )}
      <span className="flex flex-wrap justify-between gap-x-3 text-12 text-secondary">
        <span dir="ltr" className="tabular-nums">
          {formatDate(rechargeTime)}
        </span>
        <TopUpStateLabel topUp={topUp} usesExchangeText={detail === 'type'} />
      </span>
    </PressableSurface>
  );
}
