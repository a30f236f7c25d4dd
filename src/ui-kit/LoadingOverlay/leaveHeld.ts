import { openedOverlays } from '../overlays/openOverlay';
import { endHold, holdsOnTop } from './holds';
import { noteDeparture } from './watchPlace';

/** Nobody is kept from going back for longer than that. */
export const HELD_MS = 3_000;

/** Answers whether what is held may be left: the user has waited long enough, or it is free already. */
export function leaveHeld(): boolean {
  const held = holdsOnTop();
  const [first] = held;
  if (!first) return true;
  // What began first began with the tap.
  if (!held.some(({ since }) => Date.now() - since >= HELD_MS)) return false;
  // Who only goes a step back within the page stays at what he has sent from there.
  const isOnPage = !openedOverlays
    .getState()
    .some(({ open, layer }) => open && layer === first.page);
  if (!isOnPage || first.page.isEmpty) noteDeparture();
  held.forEach(endHold);
  for (const { onLeave } of held) onLeave();
  return true;
}
