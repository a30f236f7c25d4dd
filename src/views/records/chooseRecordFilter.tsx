import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { RecordFilter, RecordFilterOptions } from './RecordFilterSheet';

/** Lets the user change the filter. Resolves to undefined if they close the sheet. */
export async function chooseRecordFilter(
  options: RecordFilterOptions,
): Promise<RecordFilter | undefined> {
  const module = await loadOverlay(() => import('./RecordFilterSheet'));
  return module && openOverlay((control) => <module.RecordFilterSheet {...control} {...options} />);
}
