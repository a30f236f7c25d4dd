import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';

/** Explains limit and market orders, beginning with the kind that the user is about to place. */
export async function explainOrderTypes(first: 'limit' | 'market'): Promise<void> {
  const parts = await loadOverlay(() => import('./OrderTypes'));
  if (!parts) return;
  await openSheet({
    title: l10nTranslate('trade_orderInfo'),
    padding: 'none',
    content: () => <parts.OrderTypes first={first} />,
  });
}
