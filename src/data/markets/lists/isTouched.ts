/** The tap of a lifted finger is still on its way for a moment. */
const TAP_TIME = 300;

let isDown = false;
let releasedAt = Number.NEGATIVE_INFINITY;
let isWatching = false;

/** Pointer events would end when the page begins to scroll, with the finger still on it. */
function watch() {
  isWatching = true;
  for (const name of ['touchstart', 'touchend', 'touchcancel'] as const) {
    const onTouch = ({ touches }: TouchEvent) => {
      isDown = touches.length > 0;
      releasedAt = Date.now();
    };
    addEventListener(name, onTouch, { capture: true, passive: true });
  }
}

/** Whether what is on screen must stay where it is, because a finger is on its way to it. */
export function isTouched(): boolean {
  if (!isWatching) watch();
  return isDown || Date.now() - releasedAt < TAP_TIME;
}
