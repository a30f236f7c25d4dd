import type { Listed } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isListed } from './isListed';

/** Links can name a symbol that the exchange doesn't list: says why another one is shown. */
export async function tellIfUnlisted(listed: Listed, text = 'market_notListed') {
  if (listed.symbol !== '' && (await isListed(listed)) === false) showToast(l10nTranslate(text));
}
