import { noteDeparture } from '../overlays/watchPlace';
import { endHold, holdsOnTop } from './holds';

/** Nobody is kept from going back for longer than that. */
export const HELD_MS = 3_000;

/** The user goes back from what is held, if only by a step: whatever he has begun there ends. */
export function goBackFromHeld() {
  noteDeparture();
  holdsOnTop().forEach(endHold);
}
