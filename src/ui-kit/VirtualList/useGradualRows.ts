import type { VirtualItem } from '@tanstack/react-virtual';
import { useEffect, useEffectEvent, useState } from 'react';
import { drawSoon } from '../frames/drawSoon';

type Key = VirtualItem['key'];

/** So many rows are drawn at a time: a dozen at once would hold up a slow phone where it shows. */
const AT_ONCE = 2;

/** Downwards from the first in view, then upwards from it. */
function inOrder(rows: readonly VirtualItem[], first: number): VirtualItem[] {
  const above = rows.filter(({ index }) => index < first);
  return [...rows.filter(({ index }) => index >= first), ...above.reverse()];
}

const keysOf = (rows: readonly VirtualItem[]) => new Set(rows.map(({ key }) => key));

/**
 * The rows to draw now, of those that are in view or near it. New ones follow a few at a time, each
 * time in a task of its own: between them taps are answered and prices move. When rows change places,
 * the few that come in between are there at once. A list that is hidden keeps its first ones.
 */
export function useGradualRows(
  rows: readonly VirtualItem[],
  items: unknown,
  first: number,
): readonly VirtualItem[] {
  const [drawn, setDrawn] = useState<{ items: unknown; keys: ReadonlySet<Key> }>({
    items,
    keys: new Set(),
  });
  const missing = inOrder(rows, first).filter(({ key }) => !drawn.keys.has(key));
  const late = drawn.items !== items && missing.length <= AT_ONCE ? [] : missing;
  const now = rows.filter((row) => !late.includes(row));

  useEffect(() => {
    if (missing.length === 0 && drawn.items === items) return;
    const keys = keysOf([...now, ...late.slice(0, AT_ONCE)]);
    return drawSoon(() => setDrawn({ items, keys }));
  });

  const rest = useEffectEvent(() =>
    setDrawn({ items, keys: keysOf(inOrder(now, first).slice(0, AT_ONCE)) }),
  );
  useEffect(() => () => rest(), []);
  return now;
}
