import type { QueryClient } from '@tanstack/react-query';
import { fetchEarnConsent } from '@/data/assets/accountFeatures';
import { type EarnProductDetail, earnQueries, type Subscription } from '@/data/earn';
import { withinTime } from '@/lib/withinTime';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** The user has tapped and waits. What the page has loaded so lately will do, where the network is slow. */
const [PATIENCE_MS, FRESH_MS] = [1000, 10_000];

async function productNow(client: QueryClient, productId: string): Promise<EarnProductDetail> {
  const query = { ...earnQueries.product(productId), retry: false };
  const latest = client.fetchQuery({ ...query, staleTime: 0 });
  return withinTime(latest, PATIENCE_MS).catch(() =>
    client.fetchQuery({ ...query, staleTime: FRESH_MS }),
  );
}

/**
 * Looked at right before a subscription leaves: whether the user has agreed to the risks, which the page
 * asks of whoever hasn't, and whether the product and its switch are still what the form has shown.
 */
export async function isAsAgreed(client: QueryClient, { product }: Subscription): Promise<boolean> {
  try {
    const [hasAgreed, now] = await Promise.all([
      fetchEarnConsent(client),
      productNow(client, product.productId),
    ]);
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
