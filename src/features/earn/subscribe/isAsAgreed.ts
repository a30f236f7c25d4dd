import type { QueryClient } from '@tanstack/react-query';
import { fetchEarnConsent } from '@/data/assets/accountFeatures';
import { earnQueries, type Subscription } from '@/data/earn';
import { DECIDING_MS } from '@/data/sending';
import { withinTime } from '@/lib/withinTime';
import { askLatest } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Looked at right before a subscription leaves: whether the user has agreed to the risks, which the page
 * asks of whoever hasn't, and whether the product and its switch are still what the form has shown.
 */
export async function isAsAgreed(client: QueryClient, { product }: Subscription): Promise<boolean> {
  try {
    const answers = Promise.all([
      fetchEarnConsent(client),
      askLatest(client, earnQueries.product(product.productId)),
    ]);
    const [hasAgreed, now] = await withinTime(answers, DECIDING_MS);
    const isSame =
      now.annualRate === product.annualRate &&
      now.allowEarlyRedeem === product.allowEarlyRedeem &&
      now.autoSubscribe === product.autoSubscribe;
    if (!isSame) showToast(l10nTranslate('earn_changedMeanwhile'), 'info');
    return hasAgreed && isSame;
  } catch {
    showToast(l10nTranslate('common_networkError'));
    return false;
  }
}
