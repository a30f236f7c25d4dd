/*
 * Pairs an input for the amount to redeem with the rule for which amounts are valid. Text flows
 * from the parent into the field and back through `onChange`, so the parent can run the same text
 * through the parser and enable its button only for a usable amount. The total of the position
 * limits both.
 */
import { useCoinLabel } from '@/data/assets/display';
import type { EarnPosition } from '@/data/earn';
import { tryParseDecimal } from '@/lib/decimal';
import { EARN_DECIMALS } from '@/lib/earn';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { useValueAtTap } from '@/ui-kit/LoadingOverlay/useValueAtTap';
import { formatEarnAmount } from '@/views/earn';

/** Returns the typed amount, or null if it is invalid, zero or more than the position holds. */
export function parseRedeemAmount(position: EarnPosition | undefined, typed: string) {
  // Works on the raw text, so input that isn't a number yet simply gives no amount.
  const amount = tryParseDecimal(typed);
  const total = tryParseDecimal(position?.totalAmount);
  // Both limits are needed: for a total of 50, "50" passes, but "0" and "50.01" don't. A missing
  // position or total also ends in null, as the comparison then has nothing to compare.
  return amount?.gt(0) && total?.gte(amount) ? amount : null;
}

interface RedeemAmountFieldProps {
  readonly position: EarnPosition;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly placeholder?: string;
  /** Label for the total amount of the position. */
  readonly totalLabel: string;
}

export function RedeemAmountField({
  position,
  value,
  onChange,
  placeholder,
  totalLabel,
}: RedeemAmountFieldProps) {
  const t = useText();
  const { symbol, totalAmount } = position;
  const unit = useCoinLabel(symbol);
  // Only chooses the error text and doesn't stop the input, so the parent still receives an amount
  // that is too high.
  const isTooMuch = useValueAtTap(totalAmount !== null && tryParseDecimal(value)?.gt(totalAmount));
  return (
    <div className="space-y-2">
      <AmountField
        label={t('assets_quantity')}
        value={value}
        onChange={onChange}
        placeholder={placeholder}
        decimals={EARN_DECIMALS}
        unit={unit}
        action={{
          label: t('assets_max'),
          onClick: totalAmount === null ? undefined : () => onChange(totalAmount),
        }}
        error={isTooMuch ? t('assets_exceedRedeemAvailable') : undefined}
      />
      <LabelledValue label={totalLabel} value={`${formatEarnAmount(totalAmount)} ${unit}`} />
    </div>
  );
}
