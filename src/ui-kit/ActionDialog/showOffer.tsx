import { loadOverlay } from '../overlays/loadOverlay';
import { openOverlay } from '../overlays/openOverlay';
import type { Offer, OfferAnswer } from './ActionDialog';

/** Ends with what the user chose; undefined when they turned it away. */
export async function showOffer(offer: Offer): Promise<OfferAnswer | undefined> {
  const parts = await loadOverlay(() => import('./ActionDialog'));
  if (!parts) return undefined;
  return openOverlay<OfferAnswer>(({ close, ...control }) => (
    <parts.ActionDialog {...offer} {...control} onAnswer={close} />
  ));
}
