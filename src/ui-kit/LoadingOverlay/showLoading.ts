import { frontLayers, openedOverlays } from '../overlays/openOverlay';
import { endHold, type Hold, holds, holdsOnTop } from './holds';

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
 * can be sooner.
 */
export function showLoading({ pause = 0, isStep = false, onEnd = () => {} } = {}): () => void {
  const { shown: page, isFirst } = frontLayers.getState();
  const overlays = openedOverlays.getState();
  const hold: Hold = {
    id: ++lastId,
    page,
    open: overlays.map(({ key }) => key),
    pausesUntil: pause > 0 ? Date.now() + pause : 0,
    button: lastButton,
    focused: [
      globalThis.document?.activeElement ?? null,
      ...overlays.map(({ opener }) => opener).toReversed(),
    ],
    isOnFirstPage: isFirst && !overlays.some(({ open, layer }) => open && layer === page),
    isStep,
    about: null,
    onEnd,
  };
  holds.setState((all) => [...all, hold], true);
  return () => endHold(hold);
}

/**
 * All that holds the page at this moment belongs to one tap, as nothing else could be tapped since.
 * Answers how to say that its request is late. What it holds can then be left, but stays as it was sent;
 * free are only the first page, as nobody can leave it, and whatever another tap `mayRepeat`. That in turn
 * answers whether the user reads it there.
 */
export function heldByTap(mayRepeat: boolean): (about: string) => boolean {
  const held = holdsOnTop().map(({ id }) => id);
  const isMine = ({ id }: Hold) => held.includes(id);
  return (about) => {
    // Those before it may be for other requests of the same tap, which are late or done by themselves.
    const isLast = ({ id }: Hold) => id === held.at(-1);
    holds.setState((all) => all.map((hold) => (isLast(hold) ? { ...hold, about } : hold)), true);
    const free = holds.getState().filter((hold) => mayRepeat || hold.isOnFirstPage);
    free.filter(isMine).forEach(endHold);
    return holdsOnTop().some(isMine);
  };
}
