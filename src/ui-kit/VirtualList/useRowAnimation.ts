import type { VirtualItem } from '@tanstack/react-virtual';
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';

const GLIDE = { duration: 300, easing: 'ease-out', composite: 'add' } as const;

type RowPositions = ReadonlyMap<VirtualItem['key'], number>;

/** After a change of the items, animates the rows from their old places to their new ones. */
export function useRowAnimation(
  list: RefObject<HTMLElement | null>,
  items: unknown,
  rows: readonly VirtualItem[],
) {
  const last = useRef<{ items: unknown; positions: RowPositions }>(null);
  useLayoutEffect(() => {
    const previous = last.current;
    last.current = { items, positions: new Map(rows.map(({ key, start }) => [key, start])) };
    if (!previous || previous.items === items || prefersReducedMotion()) return;
    const existingRows = rows.filter(({ key }) => previous.positions.has(key));
    // If most rows are new, nothing is animated: the few old ones would only move across the
    // others.
    if (existingRows.length < rows.length / 2) return;
    for (const { key, index, start } of existingRows) {
      const distance = (previous.positions.get(key) ?? start) - start;
      if (!distance) continue;
      const row = list.current?.querySelector(`[data-index="${index}"]`);
      row?.animate({ translate: [`0 ${distance}px`, '0 0'] }, GLIDE);
    }
  });
}
