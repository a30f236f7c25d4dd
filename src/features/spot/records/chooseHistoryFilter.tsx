import type { OrderHistoryFilter } from '@/data/spot';
import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';

/** Returns undefined if the user closes the sheet without confirming. */
export async function chooseHistoryFilter(
  initialFilter: OrderHistoryFilter,
): Promise<OrderHistoryFilter | undefined> {
  const module = await loadOverlay(() => import('./HistoryFilterSheet'));
  return (
    module &&
    openOverlay((control) => (
      <module.HistoryFilterSheet {...control} initialFilter={initialFilter} />
    ))
  );
}
