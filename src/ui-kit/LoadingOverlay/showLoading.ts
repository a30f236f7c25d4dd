import { frontLayers, openedOverlays } from '../overlays/openOverlay';
import { endHold, type Hold, holds } from './holds';

let lastButton: HTMLElement | null = null;
// Also loaded where there is no page.
globalThis.addEventListener?.(
  'click',
  ({ target }) => {
    const button = target instanceof Element ? target.closest('button') : null;
    if (button) lastButton = button;
  },
  { capture: true, passive: true },
);

let lastId = 0;

/**
 * Keeps all touches away from what is on top, and soon shows why, until the answer is called. `pause` is
 * for a button that waits so many milliseconds for further taps; `onEnd` hears that it is free again, which
 * can be sooner. The lock stays free, unless it is what was tapped on: `coversLock`.
 */
export function showLoading({
  pause = 0,
  isStep = false,
  coversLock = false,
  onEnd = () => {},
} = {}) {
  const { page: top, shown, isFirst } = frontLayers.getState();
  const page = coversLock ? shown : top;
  const overlays = openedOverlays.getState();
  const hold: Hold = {
    id: ++lastId,
    page,
    open: overlays.filter(({ layer }) => layer === page).map(({ key }) => key),
    pausesUntil: pause > 0 ? Date.now() + pause : 0,
    button: lastButton,
    focused: [
      globalThis.document?.activeElement ?? null,
      ...overlays.map(({ opener }) => opener).toReversed(),
    ],
    isOnFirstPage:
      isFirst && page === top && !overlays.some(({ open, layer }) => open && layer === page),
    isStep,
    about: null,
    onEnd,
  };
  holds.setState((all) => [...all, hold], true);
  return () => endHold(hold);
}
