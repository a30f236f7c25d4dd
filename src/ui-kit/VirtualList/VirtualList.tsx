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
import { useIsRowSteady } from '../hooks/useIsRowSteady';
import { useGradualRows } from './useGradualRows';
import { type ListHandle, useListHandle } from './useListHandle';
import { type ListPosition, useListPosition } from './useListPosition';
import { useRowAnimation } from './useRowAnimation';

export interface VirtualListProps<Item> {
  items: readonly Item[];
  idOf: (item: Item) => string | number;
  renderItem: (item: Item, index: number) => ReactNode;
  /**
   * Approximate height of a row in pixels. The exact height is measured when the row is rendered.
   */
  rowHeight: number | ((item: Item) => number);
  /**
   * Whether all rows have exactly the height `rowHeight`. The list then renders faster, because it
   * doesn't measure them.
   */
  hasExactRowHeight?: boolean | undefined;
  /**
   * Number of columns. Cards side by side may differ in height, because each column is laid out on
   * its own.
   */
  columns?: number | undefined;
  gap?: number | undefined;
  /** Whether rows glide to their new places when the order changes. */
  animatesMoves?: boolean | undefined;
  /**
   * Whether to ignore taps on a row that has just moved: they were meant for the row that was there
   * before. For live lists with buttons that act immediately.
   */
  ignoresTapsOnMovedRows?: boolean | undefined;
  /** Called with the index of the first visible item. */
  onFirstVisibleChange?: ((index: number) => void) | undefined;
  ref?: Ref<ListHandle> | undefined;
}

const NO_ROWS: readonly string[] = [];

/**
 * List of any length that renders only the visible rows. There may be other content above it in the
 * same scroll container.
 */
export function VirtualList<Item>({
  items,
  idOf,
  renderItem,
  rowHeight,
  hasExactRowHeight = false,
  columns = 1,
  gap = 0,
  animatesMoves = false,
  ignoresTapsOnMovedRows = false,
  onFirstVisibleChange,
  ref,
}: VirtualListProps<Item>) {
  // The virtualizer changes in place, so values that the React compiler memoizes would be stale.
  'use no memo';
  const list = useRef<HTMLDivElement>(null);
  /** Items on the screen. New `items` replace them once most of their rows are rendered. */
  const [displayed, setDisplayed] = useState(items);
  const [{ scroller, top }, setListPosition] = useState<ListPosition>({ scroller: null, top: 0 });
  // With a new function, the virtualizer recalculates the whole list. This must only happen for new
  // items, not while the user scrolls.
  const getItemKey = useCallback(
    (index: number) => idOf(displayed[index] as Item),
    [displayed, idOf],
  );
  const heightOf = (index: number) =>
    typeof rowHeight === 'number' ? rowHeight : rowHeight(displayed[index] as Item);
  const virtualizer = useVirtualizer<HTMLElement, HTMLElement>({
    count: displayed.length,
    getItemKey,
    getScrollElement: () => scroller,
    estimateSize: heightOf,
    lanes: columns,
    gap,
    overscan: 2,
    ...(hasExactRowHeight && {
      measureElement: (row: HTMLElement) => heightOf(Number(row.dataset.index)),
    }),
    scrollMargin: top,
    directDomUpdates: true,
    useFlushSync: false,
    directDomUpdatesMode: 'position',
  });
  const first = virtualizer.range?.startIndex ?? 0;
  const { currentRows, preparedItems, isReady } = useGradualRows({
    rows: virtualizer.getVirtualItems(),
    first,
    displayed,
    items,
    idOf,
  });
  if (isReady && items !== displayed) setDisplayed(items);
  useListPosition(list, displayed, virtualizer.isScrolling, setListPosition);
  useRowAnimation(list, displayed, animatesMoves ? currentRows : []);
  useListHandle(ref, scroller, virtualizer);
  useEffect(() => onFirstVisibleChange?.(first), [first, onFirstVisibleChange]);

  const isRowSteady = useIsRowSteady(
    ignoresTapsOnMovedRows ? displayed.map((item) => String(idOf(item))) : NO_ROWS,
  );
  const ignoreTapOnMovedRow = (tap: MouseEvent) => {
    const row = (tap.target as Element).closest<HTMLElement>('li[data-index]');
    const item = displayed[Number(row?.dataset.index ?? -1)];
    // Clicks by keyboard have a `detail` of 0. They are always meant for this row, because the
    // focus moves along with it.
    if (item === undefined || tap.detail === 0 || isRowSteady(String(idOf(item)))) return;
    tap.preventDefault();
    tap.stopPropagation();
  };

  /** With a fixed height, changes inside a row can't affect the layout of the others. */
  const rowStyle = (index: number) =>
    hasExactRowHeight ? { height: heightOf(index), contain: 'size layout style' } : undefined;
  const width = `calc((100% - ${(columns - 1) * gap}px) / ${columns})`;
  const start = (lane: number) => `calc((100% + ${gap}px) * ${lane / columns})`;
  return (
    <div ref={list}>
      <ul
        ref={virtualizer.containerRef}
        onClickCapture={ignoresTapsOnMovedRows ? ignoreTapOnMovedRow : undefined}
        className="relative"
      >
        {[
          ...currentRows.map(({ key, index, lane }) => (
            <li
              key={key}
              ref={virtualizer.measureElement}
              data-index={index}
              aria-setsize={displayed.length}
              aria-posinset={index + 1}
              className="absolute top-0"
              style={{ width, insetInlineStart: start(lane), ...rowStyle(index) }}
            >
              <Row item={displayed[index] as Item} index={index} render={renderItem} />
            </li>
          )),
          ...preparedItems.map((item) => (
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

/** Separate component, so that scrolling doesn't re-render rows whose item hasn't changed. */
const Row = <Item,>({ item, index, render }: RowProps<Item>) => render(item, index);
