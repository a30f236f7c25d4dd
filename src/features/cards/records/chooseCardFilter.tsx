import { loadOverlay } from '@/ui-kit/overlays/loadOverlay';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import type { CardFilterOptions } from './CardRecordFilterSheet';
import type { CardRecordFilter } from './filter';

/** Lets the user filter the records of a card. Returns undefined if the filter stays the same. */
export async function chooseCardFilter(
  options: CardFilterOptions,
): Promise<CardRecordFilter | undefined> {
  const module = await loadOverlay(() => import('./CardRecordFilterSheet'));
  return (
    module && openOverlay((control) => <module.CardRecordFilterSheet {...control} {...options} />)
  );
}
