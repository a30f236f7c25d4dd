import { frontLayers, openedOverlays } from './openOverlay';

/**
 * Where the user is: on a page or one of the tabs, and there in the sheet or dialog on top, if one is open. What
 * lies above all pages, as the picture at the start, is no place: behind it he is where he wants to be.
 */
function placeNow() {
  const { page, visit } = frontLayers.getState();
  const sheet = openedOverlays
    .getState()
    .findLast(({ open, layer }) => open && layer === page)?.key;
  return { visit, sheet, name: `${visit} ${sheet}` };
}

const isOpen = (sheet: number) =>
  openedOverlays.getState().some(({ key, open }) => open && key === sheet);

/** By the name of a place, how often the user has gone back from what was held there. */
const departures = new Map<string, number>();

/** By the time the page knows that the user has gone back the answer may be there. */
export function noteDeparture() {
  const { name } = placeNow();
  departures.set(name, (departures.get(name) ?? 0) + 1);
}

/**
 * The one way to ask whether the user still wants what he has begun, and may be shown what came of it:
 * answers later whether he is at what he is at now. What opens above, the lock included, changes nothing of
 * that; another page does, until he is back.
 */
export function watchPlace(): () => boolean {
  const { visit, sheet, name } = placeNow();
  const before = departures.get(name);
  return () =>
    frontLayers.getState().visit === visit &&
    departures.get(name) === before &&
    (sheet === undefined || isOpen(sheet));
}
