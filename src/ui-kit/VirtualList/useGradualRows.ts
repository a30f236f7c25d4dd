import type { VirtualItem } from '@tanstack/react-virtual';
import { useEffect, useEffectEvent, useState } from 'react';
import { renderInOwnTask } from '../frames/renderInOwnTask';

type Key = VirtualItem['key'];

/** Number of rows that are rendered at a time. A dozen at once would visibly block a slow phone. */
const AT_ONCE = 2;

interface GradualRowsOptions<Item> {
  /** Rows of `shown` that are visible, or close to it. */
  readonly rows: readonly VirtualItem[];
  readonly first: number;
  readonly shown: readonly Item[];
  readonly items: readonly Item[];
  readonly idOf: (item: Item) => Key;
}

interface GradualRows<Item> {
  readonly now: readonly VirtualItem[];
  /** Items whose rows are rendered invisibly, so that they can all appear at the same time. */
  readonly coming: readonly Item[];
  /** Whether the rows of `items` are ready to replace those of `shown`. */
  readonly isReady: boolean;
}

/**
 * Returns the rows in the order in which they are rendered: from the first visible one downwards,
 * then upwards from it.
 */
function inOrder(rows: readonly VirtualItem[], first: number): VirtualItem[] {
  const above = rows.filter(({ index }) => index < first);
  return [...rows.filter(({ index }) => index >= first), ...above.reverse()];
}

const keysOf = (rows: readonly VirtualItem[]) => rows.map(({ key }) => key);

/**
 * Renders new rows a few at a time, in separate tasks, so that taps and price updates are processed
 * in between. When the items or their order change, the old rows stay on the screen until the new
 * ones are rendered. A hidden list keeps only its first rows.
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
    return renderInOwnTask(() => setDrawn({ shown, keys }));
  });

  const rest = useEffectEvent(() => {
    const keys = new Set(keysOf(inOrder(now, first)).slice(0, AT_ONCE));
    setDrawn({ shown, keys });
  });
  useEffect(() => () => rest(), []);
  return { now, coming, isReady: Math.min(awaited.length, now.length) <= AT_ONCE };
}
