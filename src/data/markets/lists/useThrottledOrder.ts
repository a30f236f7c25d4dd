import { useEffect, useMemo, useState } from 'react';

/** Minimum time between two changes of the order while prices change. */
const PACE_MS = 800;

const isSameOrder = <Item>(one: readonly Item[], other: readonly Item[]) =>
  one.length === other.length && one.every((item, index) => item === other[index]);

/**
 * Returns a list that is reordered as prices change, at most every `PACE_MS`. Pass the same `order`
 * function as long as only prices change: a new function is applied immediately.
 */
export function useThrottledOrder<Item>(order: () => readonly Item[]): readonly Item[] {
  const first = useMemo(order, [order]);
  const [latest, setLatest] = useState({ order, items: first });

  useEffect(() => {
    const update = () => {
      const items = order();
      setLatest((last) => {
        const shown = last.order === order ? last.items : first;
        return isSameOrder(shown, items) ? last : { order, items };
      });
    };
    // When a hidden list is displayed again, render it in its old order first, then sort it.
    const soon = setTimeout(update);
    const timer = setInterval(() => {
      if (!isTouched()) update();
    }, PACE_MS);
    return () => {
      clearTimeout(soon);
      clearInterval(timer);
    };
  }, [order, first]);

  return latest.order === order ? latest.items : first;
}

/** Time after the end of a touch in which its click can still arrive. */
const TAP_TIME_MS = 300;

let isDown = false;
let releasedAt = Number.NEGATIVE_INFINITY;
let isWatching = false;

/**
 * Pointer events end when the page starts to scroll, although the finger is still on the screen.
 */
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

/**
 * Returns whether the user is touching the screen. Rows must not move then, or the tap hits the
 * wrong one.
 */
function isTouched(): boolean {
  if (!isWatching) watch();
  return isDown || Date.now() - releasedAt < TAP_TIME_MS;
}
