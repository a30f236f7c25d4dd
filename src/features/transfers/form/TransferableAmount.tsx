/*
 * Pairs the transferable amount, which arrives as finished text with its unit, with an optional
 * line for trial funds that is formatted here. Tapping the label of that line opens a tip.
 */
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { availableBonusAmount, type FuturesBonus } from '@/lib/transfers';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { showTip } from '@/ui-kit/TipSheet/showTip';

interface TransferableAmountProps {
  /** Null if unknown. */
  amount: string | null;
  /** Trial funds in the same account, which can't be transferred. */
  bonus: FuturesBonus | null | undefined;
}

export function TransferableAmount({ amount, bonus }: TransferableAmountProps) {
  const t = useText();
  const explain = () =>
    showTip({
      title: t('assets_dwNotIncludeTrialFunds'),
      message: t('assets_dwNotIncludeTrialFundsRemind'),
    });
  // The && passes null or undefined on, which becomes zero. That zero is never seen, because the
  // line depends on `bonus` itself, not on this amount. The unit is USDT whatever coin is being
  // transferred.
  const trialFunds = toDecimalOrZero(bonus && availableBonusAmount(bonus));
  return (
    <>
      <LabelledValue label={t('assets_transferAvailableAmount')} value={amount} />
      {bonus && (
        <LabelledValue
          size="small"
          label={
            <DottedUnderlineText onClick={explain}>
              {t('assets_dwNotIncludeTrialFunds')}
            </DottedUnderlineText>
          }
          value={`${formatDecimal(trialFunds, 2)} USDT`}
        />
      )}
    </>
  );
}
