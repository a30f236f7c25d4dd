import { type DecimalInput, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { coinLabel } from './useCoinLabel';

type Sum<Amount> = Readonly<{ amount: Amount; coin: string }>;

/** A sum as texts name it, "Transfer of {amount} {coin}": with the name by which users know the coin. */
export const shownSum = ({ amount, coin }: Sum<DecimalInput>): Sum<string> => ({
  amount: formatDecimal(toDecimalOrZero(amount), undefined, { trimZeros: true }),
  coin: coinLabel(coin),
});
