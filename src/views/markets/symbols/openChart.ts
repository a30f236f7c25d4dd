import type { Listed } from '@/data/markets';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isListed } from './isListed';

/**
 * Opens the chart of a symbol that can be traded. Of one that the exchange doesn't list it opens
 * nothing, and says so: another one in its place could be bought by mistake.
 */
export async function openChart({ market, symbol }: Listed): Promise<void> {
  const answer = await isListed({ market, symbol });
  if (answer === null) showToast(l10nTranslate('common_networkError'));
  else if (answer) await push(`/coinKline/${market}`, { symbol });
  else showToast(l10nTranslate('market_notTradable', { symbol }));
}
