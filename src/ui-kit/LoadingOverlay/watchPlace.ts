import { appBackLayer } from '../overlays/BackLayer';
import { frontLayers, openedOverlays } from '../overlays/openOverlay';

let departures = 0;

/** The user has gone back from what was held: by the time its page knows that, the answer may be there. */
export const noteDeparture = () => {
  departures += 1;
};

/** The sheet or dialog on top of his page, if one is open. */
function sheetInFront() {
  const { page } = frontLayers.getState();
  return openedOverlays
    .getState()
    .findLast(({ open, layer }) => open && (layer === page || layer === appBackLayer))?.key;
}

const isOpen = (sheet: number) =>
  openedOverlays.getState().some(({ key, open }) => open && key === sheet);

/**
 * The one way to ask whether the user still wants what he has begun, and may be shown what came of it:
 * answers later whether he is at what he is at now, be it a page, one of the tabs or a sheet. What opens
 * above, the lock included, changes nothing of that; another page does, until he is back.
 */
export function watchPlace(): () => boolean {
  const { visit } = frontLayers.getState();
  const sheet = sheetInFront();
  const before = departures;
  return () =>
    frontLayers.getState().visit === visit &&
    departures === before &&
    (sheet === undefined || isOpen(sheet));
}
