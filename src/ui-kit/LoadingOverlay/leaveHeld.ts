import { endHold, holdsOnTop } from './holds';
import { noteDeparture } from './watchPlace';

/** Nobody is kept from going back for longer than that. */
export const HELD_MS = 3_000;

/** The user goes back from what is held, if only by a step: whatever he has begun there ends. */
export function leaveHeld() {
  noteDeparture();
  holdsOnTop().forEach(endHold);
}
