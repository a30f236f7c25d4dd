import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { RecordFilter, RecordFilterRequest } from './RecordFilterSheet';

/** Undefined when the filter stays as it is. */
export async function chooseRecordFilter(
  request: RecordFilterRequest,
): Promise<RecordFilter | undefined> {
  const parts = await loadOverlay(() => import('./RecordFilterSheet'));
  return parts && openOverlay((control) => <parts.RecordFilterSheet {...control} {...request} />);
}
