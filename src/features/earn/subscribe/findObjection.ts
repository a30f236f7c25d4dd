import type { QueryClient } from '@tanstack/react-query';
import { fetchEarnConsent } from '@/data/assets/accountFeatures';
import { earnQueries, type Subscription } from '@/data/earn';
import { DECIDING_MS } from '@/data/sending';
import { withinTime } from '@/lib/withinTime';
import { askLatest, failureText } from '@/net/http';
import { l10nTranslate } from '@/texts';

/** Whether the product and its switch are still what the form has shown. */
async function isAsShown(client: QueryClient, { product }: Subscription): Promise<boolean> {
  const now = await askLatest(client, earnQueries.product(product.productId));
  return (
    now.annualRate === product.annualRate &&
    now.allowEarlyRedeem === product.allowEarlyRedeem &&
    now.autoSubscribe === product.autoSubscribe
  );
}

/**
 * Why a subscription may not leave, or automatic ones may not begin; null when they may. Looked at right before: the
 * user has agreed to the risks, which the page asks of whoever hasn't.
 */
export async function findObjection(
  client: QueryClient,
  order?: Subscription,
): Promise<string | null> {
  try {
    const answers = Promise.all([fetchEarnConsent(client), !order || isAsShown(client, order)]);
    const [hasAgreed, isSame] = await withinTime(answers, DECIDING_MS);
    if (!isSame) return l10nTranslate('earn_changedMeanwhile');
    return hasAgreed ? null : '';
  } catch (error) {
    return failureText(error);
  }
}
