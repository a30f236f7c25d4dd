import { DOUBLE_TAP_MS } from '../overlays/coverLastTap';

/** What a tap does begins a moment after it. */
const MARGIN_MS = 100;

let tappedAt = Number.NEGATIVE_INFINITY;
addEventListener(
  'click',
  () => {
    tappedAt = performance.now();
  },
  { capture: true },
);

/** Tests tap faster than people do: so soon after the last tap, the next one would belong to it. */
export const untilNextTap = () =>
  new Promise<void>((resolve) =>
    setTimeout(resolve, tappedAt + DOUBLE_TAP_MS + MARGIN_MS - performance.now()),
  );
