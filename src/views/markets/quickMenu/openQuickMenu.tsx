import { vibrateBriefly } from '@/platform/haptics';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { MarketRowLook } from '../rows/MarketRowContent';

/**
 * Opens the long-press menu of a market row: the row itself above the blurred page, with actions
 * for its symbol.
 */
export async function openQuickMenu(look: MarketRowLook, row: Element) {
  const place = row.getBoundingClientRect();
  vibrateBriefly();
  const parts = await loadOverlay(() => import('./QuickMenu'));
  if (!parts) return;
  await openOverlay<void>((control) => (
    <parts.QuickMenu look={look} place={place} control={control} />
  ));
}
