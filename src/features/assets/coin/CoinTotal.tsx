/*
 * Displays a label with the button for hiding amounts, then the total with its coin label, then
 * the worth. It does no masking itself, so `amount` and `worth` must arrive already masked.
 */
import { useCoinLabel } from '@/data/assets/display';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { HideAmountsButton } from '@/views/assets';

interface CoinTotalProps {
  readonly label: string;
  readonly amount: string;
  readonly coin: string;
  /**
   * Complete text including any sign in front, such as the "≈" that `SpotBalance` adds.
   */
  readonly worth: string;
}

/** Total amount of a coin in one account. */
export const CoinTotal = ({ label, amount, coin, worth }: CoinTotalProps) => (
  <header className="space-y-1 pb-2 tabular-nums">
    <div className="flex items-center gap-2 text-12 text-secondary">
      {label}
      <HideAmountsButton />
    </div>
    <p className="flex items-baseline gap-1.5">
      <ShrinkText className="font-bold text-28">{amount}</ShrinkText>
      <span className="shrink-0 font-medium text-14">{useCoinLabel(coin)}</span>
    </p>
    <p className="text-12 text-secondary">
      <bdi>{worth}</bdi>
    </p>
  </header>
);
