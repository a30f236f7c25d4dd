import { useEffect, useMemo, useState } from 'react';

/** Minimum time between two changes of the order while prices change. */
const REORDER_INTERVAL_MS = 800;

const isSameOrder = <Item>(one: readonly Item[], other: readonly Item[]) =>
  one.length === other.length && one.every((item, index) => item === other[index]);

/**
 * Returns a list that is reordered as prices change, at most every `REORDER_INTERVAL_MS`. Pass the
 * same `sortItems` function as long as only prices change: a new function is applied immediately.
 */
export function useThrottledOrder<Item>(sortItems: () => readonly Item[]): readonly Item[] {
  const initialItems = useMemo(sortItems, [sortItems]);
  const [latest, setLatest] = useState({ sortItems, items: initialItems });

  useEffect(() => {
    const update = () => {
      const items = sortItems();
      setLatest((last) => {
        const displayed = last.sortItems === sortItems ? last.items : initialItems;
        return isSameOrder(displayed, items) ? last : { sortItems, items };
      });
    };
    // When a hidden list is displayed again, render it in its old order first, then sort it.
    const firstUpdate = setTimeout(update);
    const timer = setInterval(() => {
      if (!isTouched()) update();
    }, REORDER_INTERVAL_MS);
    return () => {
      clearTimeout(firstUpdate);
      clearInterval(timer);
    };
  }, [sortItems, initialItems]);

  return latest.sortItems === sortItems ? latest.items : initialItems;
}

/** Time after the end of a touch in which its click can still arrive. */
const TAP_TIME_MS = 300;

let isFingerDown = false;
let releasedAt = Number.NEGATIVE_INFINITY;
let isWatching = false;

/**
 * Uses touch events, as pointer events already end when the page starts to scroll, while the finger
 * is still on the screen.
 */
function watchTouches() {
  isWatching = true;
  for (const name of ['touchstart', 'touchend', 'touchcancel'] as const) {
    const onTouch = ({ touches }: TouchEvent) => {
      isFingerDown = touches.length > 0;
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
  if (!isWatching) watchTouches();
  return isFingerDown || Date.now() - releasedAt < TAP_TIME_MS;
}
