import { useEffect, useMemo, useState } from 'react';

/** While prices move, rows change places no more often than this. */
const PACE_MS = 800;

const isSameOrder = <Item>(one: readonly Item[], other: readonly Item[]) =>
  one.length === other.length && one.every((item, index) => item === other[index]);

/**
 * A list whose order follows the prices. `order` must stay the same function while nothing but the
 * prices changes; a new one takes effect at once.
 */
export function usePacedOrder<Item>(order: () => readonly Item[]): readonly Item[] {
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
    // A list that comes back is shown first, then put in order.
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

/** The tap of a lifted finger is still on its way for a moment. */
const TAP_TIME_MS = 300;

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
function isTouched(): boolean {
  if (!isWatching) watch();
  return isDown || Date.now() - releasedAt < TAP_TIME_MS;
}
