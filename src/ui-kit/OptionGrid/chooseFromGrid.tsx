import { loadOverlay } from '../overlays/loadOverlay';
import { openOverlay } from '../overlays/openOverlay';
import type { GridQuestion } from './OptionGridDropdown';

interface GridRequest extends GridQuestion {
  /** The bar that the panel drops down from. */
  below: HTMLElement;
}

/** For many short options, such as the intervals of a chart. Ends with the value of the chosen one. */
export async function chooseFromGrid({
  below,
  ...question
}: GridRequest): Promise<string | undefined> {
  const parts = await loadOverlay(() => import('./OptionGridDropdown'));
  if (!parts) return undefined;
  const top = below.getBoundingClientRect().bottom;
  return openOverlay<string>((control) => (
    <parts.OptionGridDropdown {...question} top={top} control={control} />
  ));
}
