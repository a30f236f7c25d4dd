import { vibrateBriefly } from '@/platform/haptics';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { MarketRowOptions } from '../rows/MarketRowContent';

/**
 * Opens the long-press menu of a market row: the row itself above the blurred page, with actions
 * for its symbol.
 */
export async function openQuickMenu(rowOptions: MarketRowOptions, row: Element) {
  const rowPosition = row.getBoundingClientRect();
  vibrateBriefly();
  const module = await loadOverlay(() => import('./QuickMenu'));
  if (!module) return;
  await openOverlay<void>((control) => (
    <module.QuickMenu rowOptions={rowOptions} rowPosition={rowPosition} control={control} />
  ));
}
