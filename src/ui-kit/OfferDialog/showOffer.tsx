import { loadOverlay } from '../overlays/loadOverlay';
import { openOverlay } from '../overlays/openOverlay';
import type { OfferChoice, OfferDialogOptions } from './OfferDialog';

/** Returns what the user has chosen, or undefined if they have closed the dialog. */
export async function showOffer(offer: OfferDialogOptions): Promise<OfferChoice | undefined> {
  const module = await loadOverlay(() => import('./OfferDialog'));
  if (!module) return undefined;
  return openOverlay<OfferChoice>(({ close, ...control }) => (
    <module.OfferDialog {...offer} {...control} onChoose={close} />
  ));
}
