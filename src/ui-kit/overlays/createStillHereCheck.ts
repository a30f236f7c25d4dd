import { frontLayers, openedOverlays } from './openOverlay';

/**
 * Returns where the user is: the page or tab, and the open sheet or dialog on it. Overlays above
 * all pages, such as the advert at start-up, don't count: the user is still on the page below.
 */
function getCurrentPlace() {
  const { page, visit } = frontLayers.getState();
  const sheet = openedOverlays
    .getState()
    .findLast(({ open, layer }) => open && layer === page)?.key;
  return { visit, sheet, name: `${visit} ${sheet}` };
}

const isSheetOpen = (sheet: number) =>
  openedOverlays.getState().some(({ key, open }) => open && key === sheet);

/** How often the user has gone back from a blocked place, by the name of that place. */
const backCounts = new Map<string, number>();

/**
 * Notes that the user has gone back from a blocked page. The response to the request may arrive
 * before the page has changed.
 */
export function markPageLeft() {
  const { name } = getCurrentPlace();
  backCounts.set(name, (backCounts.get(name) ?? 0) + 1);
}

/**
 * Returns a function that checks whether the user is still in the same place as now. Call it after
 * a request, to find out whether the user is still waiting for the result. It ignores overlays that
 * have opened on top, including the app lock, and returns false while another page is shown.
 */
export function createStillHereCheck(): () => boolean {
  const { visit, sheet, name } = getCurrentPlace();
  const backCountBefore = backCounts.get(name);
  return () =>
    frontLayers.getState().visit === visit &&
    backCounts.get(name) === backCountBefore &&
    (sheet === undefined || isSheetOpen(sheet));
}
