import type { QueryClient } from '@tanstack/react-query';
import { fetchEarnConsent } from '@/data/assets/accountFeatures';
import { type EarnSubscription, earnQueries } from '@/data/earn';
import { SLOW_CHECK_LIMIT_MS } from '@/data/sending';
import { withTimeout } from '@/lib/withTimeout';
import { fetchLatest, loadErrorText } from '@/net/http';
import { l10nTranslate } from '@/texts';

/**
 * Returns whether the rate, the redemption rule and the auto-subscribe setting are still as
 * displayed in the form.
 */
async function matchesDisplayedTerms(
  client: QueryClient,
  { product }: EarnSubscription,
): Promise<boolean> {
  const current = await fetchLatest(client, earnQueries.product(product.productId));
  return (
    current.annualRate === product.annualRate &&
    current.allowEarlyRedeem === product.allowEarlyRedeem &&
    current.autoSubscribe === product.autoSubscribe
  );
}

/**
 * Checks, right before sending, whether the user may subscribe or turn on auto-subscribe. Returns
 * null if so, otherwise the reason to show. The reason is empty if the user hasn't agreed to the
 * risks, as the page then asks them.
 */
export async function checkMaySubscribe(
  client: QueryClient,
  subscription?: EarnSubscription,
): Promise<string | null> {
  try {
    const checks = Promise.all([
      fetchEarnConsent(client),
      !subscription || matchesDisplayedTerms(client, subscription),
    ]);
    const [hasAgreed, isUnchanged] = await withTimeout(checks, SLOW_CHECK_LIMIT_MS);
    if (!isUnchanged) return l10nTranslate('earn_changedMeanwhile');
    return hasAgreed ? null : '';
  } catch (error) {
    return loadErrorText(error);
  }
}
