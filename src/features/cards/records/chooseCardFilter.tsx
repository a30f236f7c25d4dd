import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { FilterRequest } from './CardRecordFilterSheet';
import type { CardRecordFilter } from './filter';

/** Undefined when the filter stays as it is. */
export async function chooseCardFilter(
  request: FilterRequest,
): Promise<CardRecordFilter | undefined> {
  const parts = await loadOverlay(() => import('./CardRecordFilterSheet'));
  return (
    parts && openOverlay((control) => <parts.CardRecordFilterSheet {...control} {...request} />)
  );
}
