import { type ComponentProps, useState } from 'react';
import { useWorth } from '@/data/assets/display';
import { AmountField } from '@/ui-kit/AmountField/AmountField';

interface WorthFieldProps extends ComponentProps<typeof AmountField> {
  /** The coin that the number counts. */
  readonly coin: string;
}

/** Takes an amount of money and says, while it is typed, what that is in the user's own currency. */
export function WorthField({ coin, ...field }: WorthFieldProps) {
  const [isFocused, setFocused] = useState(false);
  const { value, decimals } = field;
  const worth = useWorth(value, coin, decimals);
  return (
    <div className="relative w-full min-w-0">
      <AmountField {...field} onFocus={() => setFocused(true)} onBlur={() => setFocused(false)} />
      {isFocused && value && (
        <output className="bubble pointer-events-none absolute start-0 bottom-full z-2 mb-1.5 animate-fade-in whitespace-nowrap tabular-nums">
          <span data-side="top" className="bubble-arrow absolute start-4" />
          <bdi dir="ltr">≈ {worth}</bdi>
        </output>
      )}
    </div>
  );
}
