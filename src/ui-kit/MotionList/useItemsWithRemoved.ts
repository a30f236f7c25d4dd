/*
 * Keeps removed items on display until the caller says they are gone, for lists whose items leave
 * with an animation. The hook compares the array of this render with the one in state. If they
 * differ, it merges the entries shown last with the new ones, and `forgetRemoved` later drops a
 * leaving entry.
 */
import { useState } from 'react';

type Id = string | number;

interface Entry<Item> {
  readonly id: Id;
  readonly item: Item;
  readonly isLeaving: boolean;
}

/** Returns the current items, and the removed ones behind their former neighbours. */
function addRemoved<Item>(previous: readonly Entry<Item>[], current: readonly Entry<Item>[]) {
  const ids = new Set(current.map(({ id }) => id));
  const entries = [...current];
  previous.forEach((entry, index) => {
    if (ids.has(entry.id)) return;
    // Earlier removals are already in `entries`, so a run of them keeps its order: A, B, C reduced
    // to A gives A, B, C again. Without a neighbour, `findIndex` gives -1 and the entry goes to
    // the front.
    const neighbourId = previous[index - 1]?.id;
    const insertIndex = entries.findIndex(({ id }) => id === neighbourId) + 1;
    entries.splice(insertIndex, 0, { ...entry, isLeaving: true });
  });
  return entries;
}

/**
 * Returns the items to display while a list changes. Removed items stay until `forgetRemoved` is
 * called.
 */
export function useItemsWithRemoved<Item>(items: readonly Item[], idOf: (item: Item) => Id) {
  const current = items.map((item) => ({ id: idOf(item), item, isLeaving: false }));
  const [last, setLast] = useState<{ items: unknown; entries: readonly Entry<Item>[] }>({
    items,
    entries: current,
  });
  const entries = last.items === items ? last.entries : addRemoved(last.entries, current);
  // React renders again at once with the new state. The comparison is by identity, so callers must
  // pass the same array until the list changes, or this would never settle.
  if (last.items !== items) setLast({ items, entries });
  // Matches leaving entries only, so an item that has been added again under the same id stays.
  const forgetRemoved = (removedId: string) =>
    setLast((previous) => ({
      ...previous,
      entries: previous.entries.filter(
        ({ id, isLeaving }) => !isLeaving || String(id) !== removedId,
      ),
    }));
  return { entries, forgetRemoved };
}
