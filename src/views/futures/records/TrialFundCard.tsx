import { contractOfUse, type TrialFundUse, trialFundUseTextKey } from '@/data/futures/records';
import { formatSlashedDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';

const DECIMALS = 6;

interface TrialFundCardProps {
  readonly use: TrialFundUse;
  /** Masks an amount, on pages where the user can hide amounts. */
  readonly maskAmount?: (amount: string) => string;
}

/** Shows what the trial funds of a coupon were used for. */
export function TrialFundCard({ use, maskAmount = (amount) => amount }: TrialFundCardProps) {
  const t = useText();
  const { couponId, amountTotal, amountDeducted, bonusRemaining, createdAt } = use;
  const { symbol, coin } = contractOfUse(use);
  const label = trialFundUseTextKey(use);
  const amount = (value: string | null, unit: string, { trimZeros = false } = {}) =>
    value && maskAmount(`${formatDecimal(value, DECIMALS, { trimZeros })} ${unit}`);
  return (
    <Card className="space-y-3 p-3">
      <div className="flex items-baseline justify-between gap-3">
        <h3 className="font-semibold text-14">{symbol ?? '--'}</h3>
        <time dir="ltr" className="text-11 text-secondary tabular-nums">
          {formatSlashedDate(createdAt)}
        </time>
      </div>
      <LabelledValueGrid
        columns={2}
        figures={[
          { label: t('trade_couponId'), value: couponId },
          { label: t('trade_couponAmount'), value: amount(amountTotal, 'U', { trimZeros: true }) },
          { label: t('trade_trialCoin'), value: 'USDT' },
          { label: t('trade_trialTrialDeducted'), value: amount(amountDeducted, coin) },
          { label: t('trade_trialTrialLeft'), value: amount(bonusRemaining, coin) },
          { label: t('trade_trialDeductType'), value: label && t(label) },
        ]}
      />
    </Card>
  );
}
