import type { Listed } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/** Offers a picture of a symbol and its price to save, and the user's link to copy. */
export async function sharePrice(shared: Listed) {
  const parts = await loadOverlay(() => import('./PriceShare'));
  if (!parts) return;
  await openSheet<void>({
    title: l10nTranslate('market_commonShare'),
    padding: 'none',
    content: (close) => <parts.PriceShare {...shared} onDone={() => close()} />,
  });
}
