import { frontLayers, openedOverlays } from '../overlays/openOverlay';
import { endPageBlock, type PageBlock, pageBlocks } from './pageBlocks';

let lastTappedButton: HTMLElement | null = null;
// `addEventListener` is missing in Node.js, where some tests load this module.
globalThis.addEventListener?.(
  'click',
  ({ target }) => {
    const button = target instanceof Element ? target.closest('button') : null;
    if (button) lastTappedButton = button;
  },
  { capture: true, passive: true },
);

let lastId = 0;

/**
 * Blocks the page, sheet or dialog on top, and shows a loading indicator if that takes a while.
 * Returns the function that unblocks it.
 * - `waitsForTapsMs`: time in milliseconds for which the tapped button waits for further taps
 * - `staysOnPage`: going back only cancels the wait, and doesn't leave the page
 * - `coversLock`: blocks the app lock if it is shown, for actions that start there
 * - `onEnd`: called when the page is unblocked, which can be earlier, as when the user goes back
 */
export function showLoading({
  waitsForTapsMs = 0,
  staysOnPage = false,
  coversLock = false,
  onEnd = () => {},
} = {}) {
  const { page: topPage, visible, isFirst } = frontLayers.getState();
  const page = coversLock ? visible : topPage;
  const overlays = openedOverlays.getState();
  const block: PageBlock = {
    id: ++lastId,
    page,
    blockedOverlays: overlays.filter(({ layer }) => layer === page).map(({ key }) => key),
    waitsForTapsUntil: waitsForTapsMs > 0 ? Date.now() + waitsForTapsMs : 0,
    button: lastTappedButton,
    focusTargets: [
      globalThis.document?.activeElement ?? null,
      ...overlays.map(({ opener }) => opener).toReversed(),
    ],
    isOnFirstPage:
      isFirst && page === topPage && !overlays.some(({ open, layer }) => open && layer === page),
    staysOnPage,
    lateText: null,
    onEnd,
  };
  pageBlocks.setState((all) => [...all, block], true);
  return () => endPageBlock(block);
}
