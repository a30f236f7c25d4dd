import type { ReactNode } from 'react';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { ExplainedType } from './OrderTypesGuide';

/**
 * Explains the types of orders, starting with `first`. Includes trigger orders only if `planned`
 * contains an example of one.
 */
export async function explainOrderTypes(
  first: ExplainedType,
  planned: ReactNode = null,
): Promise<void> {
  const parts = await loadOverlay(() => import('./OrderTypesGuide'));
  if (!parts) return;
  await openSheet({
    title: l10nTranslate('trade_orderInfo'),
    padding: 'none',
    content: () => <parts.OrderTypesGuide first={first} planned={planned} />,
  });
}
