import { DOUBLE_TAP_MS } from '../overlays/blockDoubleTap';

/** The effect of a tap starts slightly after the tap itself. */
const MARGIN_MS = 100;

let tappedAt = Number.NEGATIVE_INFINITY;
addEventListener(
  'click',
  () => {
    tappedAt = performance.now();
  },
  { capture: true },
);

/**
 * Waits until the next tap no longer counts as part of a double tap, as tests tap faster than
 * users.
 */
export const avoidDoubleTap = () =>
  new Promise<void>((resolve) =>
    setTimeout(resolve, tappedAt + DOUBLE_TAP_MS + MARGIN_MS - performance.now()),
  );
