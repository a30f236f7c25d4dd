import { useVirtualizer } from '@tanstack/react-virtual';
import { ArrowDown } from 'lucide-react';
import {
  type ReactNode,
  type Ref,
  type UIEvent,
  useCallback,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { IconButton } from '../IconButton/IconButton';

export interface BottomAnchoredListHandle {
  scrollToEnd: () => void;
}

interface BottomAnchoredListProps<Item> {
  items: readonly Item[];
  idOf: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
  /** Estimated height of a row. */
  rowHeight: number;
  gap?: number;
  /** Name of the button that scrolls to the end. */
  toEndLabel: string;
  ref?: Ref<BottomAnchoredListHandle>;
}

/** Distance from the end, in pixels, within which the list follows new rows. */
const NEAR_END_PX = 96;

/**
 * List that is read from its end, such as a chat. It starts there, and follows new and growing rows
 * unless the user has scrolled up: then nothing moves under the finger.
 */
export function BottomAnchoredList<Item>({
  items,
  idOf,
  renderItem,
  rowHeight,
  gap = 0,
  toEndLabel,
  ref,
}: BottomAnchoredListProps<Item>) {
  // The virtualizer is changed in place, so values that the React compiler caches would be
  // outdated.
  'use no memo';
  const scroller = useRef<HTMLDivElement>(null);
  const [isAtInitialPosition, setAtInitialPosition] = useState(false);
  const [isScrolledUp, setScrolledUp] = useState(false);
  const getItemKey = useCallback((index: number) => idOf(items[index] as Item), [items, idOf]);
  const virtualizer = useVirtualizer<HTMLDivElement, HTMLElement>({
    count: items.length,
    getItemKey,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowHeight,
    gap,
    overscan: 3,
    anchorTo: 'end',
    followOnAppend: true,
    scrollEndThreshold: NEAR_END_PX,
    directDomUpdates: true,
    directDomUpdatesMode: 'position',
    useFlushSync: false,
  });
  useLayoutEffect(() => {
    virtualizer.scrollToEnd({ onSettled: () => setAtInitialPosition(true) });
  }, [virtualizer]);
  const isFollowing = useRef(true);
  const last = items.at(-1);
  const lastId = last && idOf(last);
  // Also follows a row that replaces the last one, whatever its height.
  useLayoutEffect(() => {
    if (lastId !== undefined && isFollowing.current) virtualizer.scrollToEnd();
  }, [virtualizer, lastId]);
  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    // The keyboard takes space from the list, which would hide the last row.
    const sizeObserver = new ResizeObserver(() => {
      if (isFollowing.current) element.scrollTop = element.scrollHeight;
    });
    sizeObserver.observe(element);
    return () => sizeObserver.disconnect();
  }, []);
  const handleScroll = ({ currentTarget }: UIEvent<HTMLDivElement>) => {
    const { scrollHeight, scrollTop, clientHeight } = currentTarget;
    isFollowing.current = scrollHeight - scrollTop - clientHeight <= NEAR_END_PX;
    setScrolledUp(!isFollowing.current);
  };
  useImperativeHandle(ref, () => ({
    scrollToEnd: () => virtualizer.scrollToEnd({ behavior: 'smooth' }),
  }));

  return (
    <div className="relative size-full">
      <div
        ref={scroller}
        onScroll={handleScroll}
        className={`size-full overflow-y-auto overscroll-contain ${isAtInitialPosition ? '' : 'opacity-0'}`}
      >
        <ul ref={virtualizer.containerRef} className="relative">
          {virtualizer.getVirtualItems().map(({ key, index }) => (
            <li
              key={key}
              ref={virtualizer.measureElement}
              data-index={index}
              className="absolute top-0 w-full"
            >
              <Row item={items[index] as Item} render={renderItem} />
            </li>
          ))}
        </ul>
      </div>
      {isScrolledUp && (
        <IconButton
          icon={ArrowDown}
          label={toEndLabel}
          onClick={() => virtualizer.scrollToEnd({ behavior: 'smooth' })}
          className="absolute bottom-3 left-1/2 -translate-x-1/2 border border-line bg-surface shadow-lg"
        />
      )}
    </div>
  );
}

interface RowProps<Item> {
  item: Item;
  render: (item: Item) => ReactNode;
}

/** Separate component, so that rows whose item hasn't changed aren't rendered again. */
const Row = <Item,>({ item, render }: RowProps<Item>) => render(item);
