import type { ReactNode } from 'react';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { ExplainedType } from './OrderTypes';

/**
 * Explains the kinds of orders, beginning with the one that the user is about to place. Planned ones
 * are among them where an example of one is given.
 */
export async function explainOrderTypes(
  first: ExplainedType,
  planned: ReactNode = null,
): Promise<void> {
  const parts = await loadOverlay(() => import('./OrderTypes'));
  if (!parts) return;
  await openSheet({
    title: l10nTranslate('trade_orderInfo'),
    padding: 'none',
    content: () => <parts.OrderTypes first={first} planned={planned} />,
  });
}
