/*
 * Shows how much can be transferred and, if the account has a bonus, a smaller second line with
 * the part that can't. The label of that line opens an explanation when tapped.
 */
import { toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { freeOfBonus, type GivenBonus } from '@/lib/transfers';
import { useText } from '@/texts';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { showTip } from '@/ui-kit/TipSheet/showTip';

interface TransferableProps {
  /** Null while nobody knows. */
  amount: string | null;
  /** Lies in the same account, but can't leave it. */
  bonus: GivenBonus | null | undefined;
}

export function Transferable({ amount, bonus }: TransferableProps) {
  const t = useText();
  const explain = () =>
    showTip({
      title: t('assets_dwNotIncludeTrialFunds'),
      message: t('assets_dwNotIncludeTrialFundsRemind'),
    });
  // A missing bonus gives zero here, but the second line isn't drawn then. A bonus that comes to
  // zero does get its line, with 2 decimals and always in USDT.
  const given = toDecimalOrZero(bonus && freeOfBonus(bonus));
  return (
    <>
      <LabelFigure label={t('assets_transferAvailableAmount')} value={amount} />
      {bonus && (
        <LabelFigure
          size="small"
          label={
            <DottedUnderlineText onClick={explain}>
              {t('assets_dwNotIncludeTrialFunds')}
            </DottedUnderlineText>
          }
          value={`${formatDecimal(given, 2)} USDT`}
        />
      )}
    </>
  );
}
