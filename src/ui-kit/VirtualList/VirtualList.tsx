import { useVirtualizer } from '@tanstack/react-virtual';
import {
  type ReactNode,
  type Ref,
  useCallback,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useGlide } from './useGlide';
import { useGradualRows } from './useGradualRows';
import { type Place, usePlace } from './usePlace';

export interface ListHandle {
  scrollToItem: (index: number, behavior?: 'instant' | 'smooth') => void;
}

export interface VirtualListProps<Item> {
  items: readonly Item[];
  idOf: (item: Item) => string | number;
  renderItem: (item: Item, index: number) => ReactNode;
  /** About how high a row is; each is measured when it is drawn. */
  rowHeight: number | ((item: Item) => number);
  /** Rows are exactly that high, in pixels: the list is drawn faster when none is measured. */
  isExact?: boolean | undefined;
  /** Cards side by side may differ in height: a column knows nothing of the next one. */
  columns?: number | undefined;
  gap?: number | undefined;
  /** Rows glide to their new places when the order changes. */
  movesRows?: boolean | undefined;
  /** Hears which item is the first in view. */
  onFirstChange?: ((index: number) => void) | undefined;
  ref?: Ref<ListHandle> | undefined;
}

/**
 * A list of any length, of which only the part in view is drawn. It may stand below other content
 * in what scrolls it.
 */
export function VirtualList<Item>({
  items,
  idOf,
  renderItem,
  rowHeight,
  isExact = false,
  columns = 1,
  gap = 0,
  movesRows = false,
  onFirstChange,
  ref,
}: VirtualListProps<Item>) {
  // The virtualizer changes in place: what the compiler would keep of it would be out of date.
  'use no memo';
  const list = useRef<HTMLDivElement>(null);
  const [{ scroller, top }, setPlace] = useState<Place>({ scroller: null, top: 0 });
  // Another one makes the virtualizer work out the whole list again: with new items, not while it scrolls.
  const getItemKey = useCallback((index: number) => idOf(items[index] as Item), [items, idOf]);
  const heightOf = (index: number) =>
    typeof rowHeight === 'number' ? rowHeight : rowHeight(items[index] as Item);
  const virtualizer = useVirtualizer<HTMLElement, HTMLElement>({
    count: items.length,
    getItemKey,
    getScrollElement: () => scroller,
    estimateSize: heightOf,
    lanes: columns,
    gap,
    overscan: 2,
    ...(isExact && { measureElement: (row: HTMLElement) => heightOf(Number(row.dataset.index)) }),
    scrollMargin: top,
    directDomUpdates: true,
    useFlushSync: false,
    directDomUpdatesMode: 'position',
  });
  const first = virtualizer.range?.startIndex ?? 0;
  const rows = useGradualRows(virtualizer.getVirtualItems(), items, first);
  usePlace(list, items, virtualizer.isScrolling, setPlace);
  useGlide(list, items, movesRows ? rows : []);
  useImperativeHandle(ref, () => ({
    scrollToItem: (index, behavior = 'instant') =>
      virtualizer.scrollToIndex(index, { align: 'start', behavior }),
  }));
  useEffect(() => onFirstChange?.(first), [first, onFirstChange]);

  const width = `calc((100% - ${(columns - 1) * gap}px) / ${columns})`;
  const start = (lane: number) => `calc((100% + ${gap}px) * ${lane / columns})`;
  return (
    <div ref={list}>
      <ul ref={virtualizer.containerRef} className="relative">
        {rows.map(({ key, index, lane }) => (
          <li
            key={key}
            ref={virtualizer.measureElement}
            data-index={index}
            aria-setsize={items.length}
            aria-posinset={index + 1}
            className="absolute top-0"
            style={{ width, insetInlineStart: start(lane) }}
          >
            <Row item={items[index] as Item} index={index} render={renderItem} />
          </li>
        ))}
      </ul>
    </div>
  );
}

interface RowProps<Item> {
  item: Item;
  index: number;
  render: (item: Item, index: number) => ReactNode;
}

/** A component of its own, so that scrolling draws no row again whose item is the same. */
const Row = <Item,>({ item, index, render }: RowProps<Item>) => render(item, index);
