import { useEffect, useMemo, useState } from 'react';
import { isTouched } from './isTouched';

/** While prices move, rows change places no more often than this. */
const PACE = 800;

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
    }, PACE);
    return () => {
      clearTimeout(soon);
      clearInterval(timer);
    };
  }, [order, first]);

  return latest.order === order ? latest.items : first;
}
