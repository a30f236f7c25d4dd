import { coinLabel } from '@/data/assets/display';
import { lookUp, titleWith } from '@/data/sending';
import { formatSum } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';

interface Corrected {
  readonly coin: string;
  readonly price: string;
  readonly amount: string;
}

/** The exchange tells only an average: no record says which deposit has which cost. */
export const findDepositCost = lookUp('depositCost', {
  title: ({ coin, price }: Corrected) =>
    titleWith(l10nTranslate('sending_costPrice'), coinLabel(coin), formatSum(price)),
  find: null,
});
