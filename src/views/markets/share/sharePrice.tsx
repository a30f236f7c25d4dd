import type { SymbolRef } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/** Lets the user save an image with the symbol's price, or copy their invitation link. */
export async function sharePrice(symbolRef: SymbolRef) {
  const module = await loadOverlay(() => import('./PricePosterSheet'));
  if (!module) return;
  await openSheet<void>({
    title: l10nTranslate('market_commonShare'),
    padding: 'none',
    content: (close) => <module.PricePosterSheet {...symbolRef} onDone={() => close()} />,
  });
}
