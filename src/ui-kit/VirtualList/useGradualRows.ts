import type { VirtualItem } from '@tanstack/react-virtual';
import { useEffect, useEffectEvent, useState } from 'react';
import { renderInOwnTask } from '../frames/renderInOwnTask';

type Key = VirtualItem['key'];

/** Number of rows that are rendered at a time. A dozen at once would visibly block a slow phone. */
const ROWS_PER_TASK = 2;

interface GradualRowsOptions<Item> {
  /** Rows of `displayed` that are visible, or close to it. */
  readonly rows: readonly VirtualItem[];
  /** Index of the first visible row. */
  readonly first: number;
  /** Items on the screen. */
  readonly displayed: readonly Item[];
  /** Items that are to replace `displayed`. The same array if nothing has changed. */
  readonly items: readonly Item[];
  readonly idOf: (item: Item) => Key;
}

interface GradualRows<Item> {
  readonly currentRows: readonly VirtualItem[];
  /** Items whose rows are rendered invisibly, so that they can all appear at the same time. */
  readonly preparedItems: readonly Item[];
  /** Whether the rows of `items` are ready to replace those of `displayed`. */
  readonly isReady: boolean;
}

/**
 * Returns the rows in the order in which they are rendered: from the first visible one downwards,
 * then upwards from it.
 */
function inRenderOrder(rows: readonly VirtualItem[], first: number): VirtualItem[] {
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
  const { rows, first, displayed, items, idOf } = options;
  const [rendered, setRendered] = useState<{ displayed: unknown; keys: ReadonlySet<Key> }>({
    displayed,
    keys: new Set(),
  });
  const missing = inRenderOrder(rows, first).filter(({ key }) => !rendered.keys.has(key));
  // Right after a change of the items, one or two missing rows are rendered immediately.
  const postponedRows =
    rendered.displayed !== displayed && missing.length <= ROWS_PER_TASK ? [] : missing;
  const currentRows = rows.filter((row) => !postponedRows.includes(row));

  const start = rows[0]?.index ?? 0;
  const upcomingItems = items === displayed ? [] : items.slice(start, start + rows.length);
  const itemsToPrepare = upcomingItems.filter((item) => !rendered.keys.has(idOf(item)));
  const preparedItems = upcomingItems.filter((item) => {
    const key = idOf(item);
    return rendered.keys.has(key) && !currentRows.some((row) => row.key === key);
  });

  useEffect(() => {
    if (postponedRows.length + itemsToPrepare.length === 0 && rendered.displayed === displayed)
      return;
    const newKeys = postponedRows.length > 0 ? keysOf(postponedRows) : itemsToPrepare.map(idOf);
    const keys = new Set([
      ...keysOf(currentRows),
      ...preparedItems.map(idOf),
      ...newKeys.slice(0, ROWS_PER_TASK),
    ]);
    return renderInOwnTask(() => setRendered({ displayed, keys }));
  });

  const keepFirstRows = useEffectEvent(() => {
    const keys = new Set(keysOf(inRenderOrder(currentRows, first)).slice(0, ROWS_PER_TASK));
    setRendered({ displayed, keys });
  });
  useEffect(() => () => keepFirstRows(), []);
  return {
    currentRows,
    preparedItems,
    // If there are at most two old rows, they don't have to stay until the new ones are rendered.
    isReady: Math.min(itemsToPrepare.length, currentRows.length) <= ROWS_PER_TASK,
  };
}
