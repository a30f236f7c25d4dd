import { type ComponentProps, useState } from 'react';
import { useFiatValue } from '@/data/assets/display';
import { AmountField } from '@/ui-kit/AmountField/AmountField';

interface AmountFieldWithFiatValueProps extends ComponentProps<typeof AmountField> {
  /** Coin of the amount. */
  readonly coin: string;
}

/**
 * Field for an amount of money. While the user types, a bubble shows its value in their own
 * currency.
 */
export function AmountFieldWithFiatValue({ coin, ...field }: AmountFieldWithFiatValueProps) {
  const [isFocused, setFocused] = useState(false);
  const { value, decimals } = field;
  const fiatValue = useFiatValue(value, coin, decimals);
  return (
    <div className="relative w-full min-w-0">
      <AmountField {...field} onFocus={() => setFocused(true)} onBlur={() => setFocused(false)} />
      {isFocused && value && (
        <output className="bubble pointer-events-none absolute start-0 bottom-full z-2 mb-1.5 animate-fade-in whitespace-nowrap tabular-nums">
          <span data-side="top" className="bubble-arrow absolute start-4" />
          <bdi dir="ltr">≈ {fiatValue}</bdi>
        </output>
      )}
    </div>
  );
}
