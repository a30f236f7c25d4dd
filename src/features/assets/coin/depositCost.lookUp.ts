import { lookUp } from '@/data/sending';
import { l10nTranslate } from '@/texts';

/** The exchange tells only an average: no record says which deposit has which cost. */
export const findDepositCost = lookUp('depositCost', {
  title: () => l10nTranslate('sending_costPrice'),
  find: null,
});
