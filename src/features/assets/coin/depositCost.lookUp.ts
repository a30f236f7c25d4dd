import { coinLabel } from '@/data/assets/display';
import { lookUp, titleWith } from '@/data/sending';
import { formatSum } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';

interface Corrected {
  readonly coin: string;
  readonly price: string;
  /** Of the deposit. */
  readonly amount: string;
}

/** The exchange tells only an average: no record says which deposit has which cost. */
export const findDepositCost = lookUp('depositCost', {
  title: ({ coin, price, amount }: Corrected) =>
    titleWith(
      l10nTranslate('sending_costPrice'),
      formatSum(amount, coinLabel(coin)),
      formatSum(price),
    ),
  find: null,
});
