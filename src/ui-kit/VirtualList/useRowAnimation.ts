import type { VirtualItem } from '@tanstack/react-virtual';
import { type RefObject, useLayoutEffect, useRef } from 'react';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';

const GLIDE = { duration: 300, easing: 'ease-out', composite: 'add' } as const;

type Places = ReadonlyMap<VirtualItem['key'], number>;

/** After a change of the items, animates the rows from their old places to their new ones. */
export function useRowAnimation(
  list: RefObject<HTMLElement | null>,
  items: unknown,
  rows: readonly VirtualItem[],
) {
  const last = useRef<{ items: unknown; places: Places }>(null);
  useLayoutEffect(() => {
    const before = last.current;
    last.current = { items, places: new Map(rows.map(({ key, start }) => [key, start])) };
    if (!before || before.items === items || prefersReducedMotion()) return;
    const known = rows.filter(({ key }) => before.places.has(key));
    // If most rows are new, nothing is animated: the few known ones would only move across the
    // others.
    if (known.length < rows.length / 2) return;
    for (const { key, index, start } of known) {
      const distance = (before.places.get(key) ?? start) - start;
      if (!distance) continue;
      const row = list.current?.querySelector(`[data-index="${index}"]`);
      row?.animate({ translate: [`0 ${distance}px`, '0 0'] }, GLIDE);
    }
  });
}
