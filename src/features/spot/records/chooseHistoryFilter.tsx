import type { OrderHistoryFilter } from '@/data/spot';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';

/** Returns undefined if the user closes the sheet without confirming. */
export async function chooseHistoryFilter(
  present: OrderHistoryFilter,
): Promise<OrderHistoryFilter | undefined> {
  const parts = await loadOverlay(() => import('./HistoryFilterSheet'));
  return (
    parts && openOverlay((control) => <parts.HistoryFilterSheet {...control} present={present} />)
  );
}
