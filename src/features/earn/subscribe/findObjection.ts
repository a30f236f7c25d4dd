import type { QueryClient } from '@tanstack/react-query';
import { fetchEarnConsent } from '@/data/assets/accountFeatures';
import { earnQueries, type Subscription } from '@/data/earn';
import { DECIDING_MS } from '@/data/sending';
import { withinTime } from '@/lib/withinTime';
import { askLatest } from '@/net/http';
import { l10nTranslate } from '@/texts';

/**
 * Why a subscription may not leave; null when it may. Looked at right before: the product and its switch are
 * still what the form has shown, and the user has agreed to the risks, which the page asks of whoever hasn't.
 */
export async function findObjection(
  client: QueryClient,
  { product }: Subscription,
): Promise<string | null> {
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
    if (!isSame) return l10nTranslate('earn_changedMeanwhile');
    return hasAgreed ? null : '';
  } catch {
    return l10nTranslate('common_networkError');
  }
}
