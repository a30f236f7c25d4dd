import { type DecimalInput, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { coinLabel } from './useCoinLabel';

type AmountAndCoin<Amount> = Readonly<{ amount: Amount; coin: string }>;

/**
 * Formats a sum for texts like "Transfer of {amount} {coin}", with the displayed name of the coin.
 */
export const formatAmountAndCoin = ({
  amount,
  coin,
}: AmountAndCoin<DecimalInput>): AmountAndCoin<string> => ({
  amount: formatDecimal(toDecimalOrZero(amount), undefined, { trimZeros: true }),
  coin: coinLabel(coin),
});
