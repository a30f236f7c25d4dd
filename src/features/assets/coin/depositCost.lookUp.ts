import { coinLabel } from '@/data/assets/display';
import { defineLookUp, titleWith } from '@/data/sending';
import { formatCoinAmount } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';

interface CorrectedDeposit {
  readonly coin: string;
  readonly price: string;
  /** Amount of the deposit. */
  readonly amount: string;
}

/**
 * The exchange's records contain only an average cost, so they can't show whether the cost of one
 * deposit has changed.
 */
export const depositCostLookUp = defineLookUp('depositCost', {
  title: ({ coin, price, amount }: CorrectedDeposit) =>
    titleWith(
      l10nTranslate('sending_costPrice'),
      formatCoinAmount(amount, coinLabel(coin)),
      formatCoinAmount(price),
    ),
  find: null,
});
