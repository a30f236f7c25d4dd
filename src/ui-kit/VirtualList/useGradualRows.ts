import type { VirtualItem } from '@tanstack/react-virtual';
import { useEffect, useEffectEvent, useState } from 'react';
import { drawSoon } from '../frames/drawSoon';

type Key = VirtualItem['key'];

/** So many rows are drawn at a time: a dozen at once would hold up a slow phone where it shows. */
const AT_ONCE = 2;

interface GradualRowsOptions<Item> {
  /** Of the items on the screen, those in view or near it. */
  readonly rows: readonly VirtualItem[];
  readonly first: number;
  readonly shown: readonly Item[];
  readonly items: readonly Item[];
  readonly idOf: (item: Item) => Key;
}

interface GradualRows<Item> {
  readonly now: readonly VirtualItem[];
  /** To be drawn out of sight: they come to the screen together. */
  readonly coming: readonly Item[];
  /** The other items may take their places. */
  readonly isReady: boolean;
}

/** Downwards from the first in view, then upwards from it. */
function inOrder(rows: readonly VirtualItem[], first: number): VirtualItem[] {
  const above = rows.filter(({ index }) => index < first);
  return [...rows.filter(({ index }) => index >= first), ...above.reverse()];
}

const keysOf = (rows: readonly VirtualItem[]) => rows.map(({ key }) => key);

/**
 * New rows are drawn a few at a time, each time in a task of its own: between them taps are answered
 * and prices move. Other items, or another order of them, leave the last ones on the screen until
 * their rows are there. A list that is hidden keeps its first rows.
 */
export function useGradualRows<Item>(options: GradualRowsOptions<Item>): GradualRows<Item> {
  const { rows, first, shown, items, idOf } = options;
  const [drawn, setDrawn] = useState<{ shown: unknown; keys: ReadonlySet<Key> }>({
    shown,
    keys: new Set(),
  });
  const missing = inOrder(rows, first).filter(({ key }) => !drawn.keys.has(key));
  const late = drawn.shown !== shown && missing.length <= AT_ONCE ? [] : missing;
  const now = rows.filter((row) => !late.includes(row));

  const start = rows[0]?.index ?? 0;
  const next = items === shown ? [] : items.slice(start, start + rows.length);
  const awaited = next.filter((item) => !drawn.keys.has(idOf(item)));
  const coming = next.filter((item) => {
    const key = idOf(item);
    return drawn.keys.has(key) && !now.some((row) => row.key === key);
  });

  useEffect(() => {
    if (late.length + awaited.length === 0 && drawn.shown === shown) return;
    const more = late.length > 0 ? keysOf(late) : awaited.map(idOf);
    const keys = new Set([...keysOf(now), ...coming.map(idOf), ...more.slice(0, AT_ONCE)]);
    return drawSoon(() => setDrawn({ shown, keys }));
  });

  const rest = useEffectEvent(() => {
    const keys = new Set(keysOf(inOrder(now, first)).slice(0, AT_ONCE));
    setDrawn({ shown, keys });
  });
  useEffect(() => () => rest(), []);
  return { now, coming, isReady: Math.min(awaited.length, now.length) <= AT_ONCE };
}
