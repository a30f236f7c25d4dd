/*
 * Provides the field for the amount to redeem from a position, and the check that decides whether
 * a typed amount can be used. The parent owns the text and gets each change through `onChange`.
 * The field itself only reports an amount that is too high, so whoever submits has to call the
 * check.
 */
import { useCoinLabel } from '@/data/assets/display';
import type { EarnPosition } from '@/data/earn';
import { tryParseDecimal } from '@/lib/decimal';
import { EARN_DECIMALS } from '@/lib/earn';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { useHeldStill } from '@/ui-kit/LoadingOverlay/useHeldStill';
import { earnAmount } from '@/views/earn';

/** What was typed, if it can leave the position. */
export function redeemable(position: EarnPosition | undefined, typed: string) {
  // Parsing gives a decimal rather than a number, so the comparison with the total is exact.
  const amount = tryParseDecimal(typed);
  const total = tryParseDecimal(position?.totalAmount);
  // With a total of 100, "100" is accepted, while "0" and "100.01" give null. Without a position
  // or a known total the result is null too.
  return amount?.gt(0) && total?.gte(amount) ? amount : null;
}

interface AmountToRedeemProps {
  readonly position: EarnPosition;
  readonly value: string;
  readonly onChange: (value: string) => void;
  readonly placeholder?: string;
  /** What the present amount is called. */
  readonly totalLabel: string;
}

/** How much of a position, out of how much. */
export function AmountToRedeem({
  position,
  value,
  onChange,
  placeholder,
  totalLabel,
}: AmountToRedeemProps) {
  const t = useText();
  const { symbol, totalAmount } = position;
  const unit = useCoinLabel(symbol);
  // Equal to the total isn't too much, which matches the check above. An unknown total shows no
  // error and leaves the action for the maximum without a handler.
  const isTooMuch = useHeldStill(totalAmount !== null && tryParseDecimal(value)?.gt(totalAmount));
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
      <LabelFigure label={totalLabel} value={`${earnAmount(totalAmount)} ${unit}`} />
    </div>
  );
}
