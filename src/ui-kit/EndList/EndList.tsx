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

export interface EndListHandle {
  toEnd: () => void;
}

interface EndListProps<Item> {
  items: readonly Item[];
  idOf: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
  /** About how high a row is. */
  rowHeight: number;
  gap?: number;
  /** Names the button that leads back to the end. */
  toEndLabel: string;
  ref?: Ref<EndListHandle>;
}

/** So near to its end, in pixels, a list follows what comes. */
const NEAR = 96;

/**
 * A list that is read from its end, such as a chat. It begins there and stays there while its last row
 * grows and others come, unless the reader has gone up: then nothing moves under the finger.
 */
export function EndList<Item>({
  items,
  idOf,
  renderItem,
  rowHeight,
  gap = 0,
  toEndLabel,
  ref,
}: EndListProps<Item>) {
  // The virtualizer changes in place: what the compiler would keep of it would be out of date.
  'use no memo';
  const scroller = useRef<HTMLDivElement>(null);
  const [isPlaced, setPlaced] = useState(false);
  const [isAway, setAway] = useState(false);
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
    scrollEndThreshold: NEAR,
    directDomUpdates: true,
    directDomUpdatesMode: 'position',
    useFlushSync: false,
  });
  useLayoutEffect(() => {
    virtualizer.scrollToEnd({ onSettled: () => setPlaced(true) });
  }, [virtualizer]);
  const isFollowing = useRef(true);
  const last = items.at(-1);
  const lastId = last && idOf(last);
  // A row that takes the place of the last one is as high as it likes.
  useLayoutEffect(() => {
    if (lastId !== undefined && isFollowing.current) virtualizer.scrollToEnd();
  }, [virtualizer, lastId]);
  useEffect(() => {
    const element = scroller.current;
    if (!element) return;
    // The keyboard takes room away from below, and the last words must not go with it.
    const room = new ResizeObserver(() => {
      if (isFollowing.current) element.scrollTop = element.scrollHeight;
    });
    room.observe(element);
    return () => room.disconnect();
  }, []);
  const noteScroll = ({ currentTarget }: UIEvent<HTMLDivElement>) => {
    const { scrollHeight, scrollTop, clientHeight } = currentTarget;
    isFollowing.current = scrollHeight - scrollTop - clientHeight <= NEAR;
    setAway(!isFollowing.current);
  };
  useImperativeHandle(ref, () => ({
    toEnd: () => virtualizer.scrollToEnd({ behavior: 'smooth' }),
  }));

  return (
    <div className="relative size-full">
      <div
        ref={scroller}
        onScroll={noteScroll}
        className={`size-full overflow-y-auto overscroll-contain ${isPlaced ? '' : 'opacity-0'}`}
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
      {isAway && (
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

/** A component of its own, so that a row whose item is the same isn't drawn again. */
const Row = <Item,>({ item, render }: RowProps<Item>) => render(item);
