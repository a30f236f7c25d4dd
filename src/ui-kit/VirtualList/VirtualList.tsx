import { useVirtualizer } from '@tanstack/react-virtual';
import {
  type MouseEvent,
  type ReactNode,
  type Ref,
  useCallback,
  useEffect,
  useRef,
  useState,
} from 'react';
import { useSteadyRows } from '../hooks/useSteadyRows';
import { useGlide } from './useGlide';
import { useGradualRows } from './useGradualRows';
import { type ListHandle, useListHandle } from './useListHandle';
import { type Place, usePlace } from './usePlace';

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
  /**
   * For live lists with buttons that act at once: a row that has only just come to its place takes no
   * tap, which was meant for the one before.
   */
  isSteady?: boolean | undefined;
  /** Hears which item is the first in view. */
  onFirstChange?: ((index: number) => void) | undefined;
  ref?: Ref<ListHandle> | undefined;
}

const NO_ROWS: readonly string[] = [];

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
  isSteady = false,
  onFirstChange,
  ref,
}: VirtualListProps<Item>) {
  // The virtualizer changes in place: what the compiler would keep of it would be out of date.
  'use no memo';
  const list = useRef<HTMLDivElement>(null);
  /** On the screen at the moment. */
  const [shown, setShown] = useState(items);
  const [{ scroller, top }, setPlace] = useState<Place>({ scroller: null, top: 0 });
  // Another one makes the virtualizer work out the whole list again: with new items, not while it scrolls.
  const getItemKey = useCallback((index: number) => idOf(shown[index] as Item), [shown, idOf]);
  const heightOf = (index: number) =>
    typeof rowHeight === 'number' ? rowHeight : rowHeight(shown[index] as Item);
  const virtualizer = useVirtualizer<HTMLElement, HTMLElement>({
    count: shown.length,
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
  const { now, coming, isReady } = useGradualRows({
    rows: virtualizer.getVirtualItems(),
    first,
    shown,
    items,
    idOf,
  });
  if (isReady && items !== shown) setShown(items);
  usePlace(list, shown, virtualizer.isScrolling, setPlace);
  useGlide(list, shown, movesRows ? now : []);
  useListHandle(ref, scroller, virtualizer);
  useEffect(() => onFirstChange?.(first), [first, onFirstChange]);

  const takesTap = useSteadyRows(isSteady ? shown.map((item) => String(idOf(item))) : NO_ROWS);
  const holdBackTap = (tap: MouseEvent) => {
    const row = (tap.target as Element).closest<HTMLElement>('li[data-index]');
    const item = shown[Number(row?.dataset.index ?? -1)];
    // A keyboard's "click" counts no taps, and its focus has moved along with the row.
    if (item === undefined || tap.detail === 0 || takesTap(String(idOf(item)))) return;
    tap.preventDefault();
    tap.stopPropagation();
  };

  /** What changes in a row of known height concerns no other. */
  const boxOf = (index: number) =>
    isExact ? { height: heightOf(index), contain: 'size layout style' } : undefined;
  const width = `calc((100% - ${(columns - 1) * gap}px) / ${columns})`;
  const start = (lane: number) => `calc((100% + ${gap}px) * ${lane / columns})`;
  return (
    <div ref={list}>
      <ul
        ref={virtualizer.containerRef}
        onClickCapture={isSteady ? holdBackTap : undefined}
        className="relative"
      >
        {[
          ...now.map(({ key, index, lane }) => (
            <li
              key={key}
              ref={virtualizer.measureElement}
              data-index={index}
              aria-setsize={shown.length}
              aria-posinset={index + 1}
              className="absolute top-0"
              style={{ width, insetInlineStart: start(lane), ...boxOf(index) }}
            >
              <Row item={shown[index] as Item} index={index} render={renderItem} />
            </li>
          )),
          ...coming.map((item) => (
            <li key={idOf(item)} className="invisible absolute top-0" style={{ width }}>
              <Row item={item} index={items.indexOf(item)} render={renderItem} />
            </li>
          )),
        ]}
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
