import type { ReactNode } from 'react';
import { l10nTranslate } from '@/texts';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { ExplainedOrderType } from './OrderTypesGuide';

/**
 * Explains the types of orders, starting with `initialType`. Includes trigger orders only if
 * there is a `triggerExample`.
 */
export async function explainOrderTypes(
  initialType: ExplainedOrderType,
  triggerExample: ReactNode = null,
): Promise<void> {
  const module = await loadOverlay(() => import('./OrderTypesGuide'));
  if (!module) return;
  await openSheet({
    title: l10nTranslate('trade_orderInfo'),
    padding: 'none',
    content: () => (
      <module.OrderTypesGuide initialType={initialType} triggerExample={triggerExample} />
    ),
  });
}
