import { useState } from 'react';

type Id = string | number;

interface Entry<Item> {
  readonly id: Id;
  readonly item: Item;
  readonly isLeaving: boolean;
}

/** Returns the current items, and the removed ones behind their former neighbours. */
function withLeaving<Item>(shown: readonly Entry<Item>[], now: readonly Entry<Item>[]) {
  const ids = new Set(now.map(({ id }) => id));
  const entries = [...now];
  shown.forEach((entry, place) => {
    if (ids.has(entry.id)) return;
    const before = shown[place - 1]?.id;
    const after = entries.findIndex(({ id }) => id === before) + 1;
    entries.splice(after, 0, { ...entry, isLeaving: true });
  });
  return entries;
}

/**
 * Returns the items to display while a list changes. Removed items stay until `forget` is called.
 */
export function useItemsWithRemoved<Item>(items: readonly Item[], idOf: (item: Item) => Id) {
  const now = items.map((item) => ({ id: idOf(item), item, isLeaving: false }));
  const [last, setLast] = useState<{ items: unknown; shown: readonly Entry<Item>[] }>({
    items,
    shown: now,
  });
  const shown = last.items === items ? last.shown : withLeaving(last.shown, now);
  if (last.items !== items) setLast({ items, shown });
  const forget = (gone: string) =>
    setLast((at) => ({
      ...at,
      shown: at.shown.filter(({ id, isLeaving }) => !isLeaving || String(id) !== gone),
    }));
  return { shown, forget };
}
