import { frontLayers } from '../overlays/openOverlay';

let departures = 0;

/** The user has left what was held: by the time its page knows that, the answer may be there. */
export const noteDeparture = () => {
  departures += 1;
};

/**
 * Answers later whether the user is still at what he is at now. The lock changes nothing of that, nor does
 * a step back within a page.
 */
export function watchPlace(): () => boolean {
  const { visit } = frontLayers.getState();
  const before = departures;
  return () => frontLayers.getState().visit === visit && departures === before;
}
