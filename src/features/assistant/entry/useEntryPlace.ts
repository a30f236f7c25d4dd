import {
  type CSSProperties,
  type PointerEvent,
  type RefObject,
  useEffect,
  useRef,
  useState,
} from 'react';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';
import { findFreeTop } from './findFreeTop';

const HIDE_DELAY_MS = 5000;
/**
 * Delays after which the position is calculated: when a new page has normally loaded, and again for
 * slow connections.
 */
const POSITIONING_DELAYS_MS = [1000, 5000];
/** A touch that moves fewer pixels is a tap. */
const MAX_TAP_MOVEMENT = 6;
/** Distance from the top, as a fraction of the page's height. */
const DEFAULT_TOP_FRACTION = 45 / 56;

interface Place {
  readonly side: 'left' | 'right';
  /**
   * Distance from the top of the page in pixels, if the user has moved the entry. Otherwise null.
   */
  readonly top: number | null;
}

interface Drag {
  readonly startX: number;
  readonly startY: number;
  readonly x: number;
  readonly y: number;
}

/**
 * The side on which lines of text end, so that the entry doesn't cover the names at their start.
 */
const defaultPlace = (): Place => ({
  side: readingDirectionSign() > 0 ? 'right' : 'left',
  top: null,
});

/** Returns the place after a drag: at the nearer edge, at the same height. */
function placeAfterDrag(entry: DOMRectReadOnly, page: DOMRectReadOnly): Place {
  const middle = entry.left + entry.width / 2 - page.left;
  const side = middle <= page.width / 2 ? 'left' : 'right';
  return { side, top: entry.top - page.top };
}

interface EntryPlaceOptions {
  readonly entry: RefObject<HTMLElement | null>;
  /** Tab page under the entry. */
  readonly tab: string;
  readonly isCovered: boolean;
  readonly isTourTarget: boolean;
}

/**
 * Positions the entry. It rests half hidden behind the edge of the screen, where it covers no tap
 * targets, follows the finger, and hides again after `HIDE_DELAY_MS`.
 */
export function useEntryPlace({ entry, tab, isCovered, isTourTarget }: EntryPlaceOptions) {
  const [place, setPlace] = useState<Place>(defaultPlace);
  /**
   * Calculated position by tab, as each tab has different tap targets. Kept for when the user
   * returns to the tab.
   */
  const [freeTops, setFreeTops] = useState<Readonly<Record<string, number>>>({});
  const [drag, setDrag] = useState<Drag | null>(null);
  const [isTucked, setTucked] = useState(true);
  const wasDragged = useRef(false);
  const isInUse = isTourTarget || drag !== null;
  const isBusy = isInUse || isCovered;
  if (isInUse && isTucked) setTucked(false);

  const isPlacedByUser = place.top !== null;
  useEffect(() => {
    if (isBusy || !isTucked || isPlacedByUser) return;
    const updateFreeTop = () => {
      const top = entry.current && findFreeTop(entry.current, DEFAULT_TOP_FRACTION);
      if (top !== null) setFreeTops((tops) => (tops[tab] === top ? tops : { ...tops, [tab]: top }));
    };
    const timers = POSITIONING_DELAYS_MS.map((delay) => setTimeout(updateFreeTop, delay));
    return () => timers.forEach(clearTimeout);
  }, [tab, isBusy, isTucked, isPlacedByUser, entry]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `place` restarts the timer
  useEffect(() => {
    if (isBusy || isTucked) return;
    const timer = setTimeout(() => setTucked(true), HIDE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isBusy, isTucked, place]);

  const isDragged = drag !== null && Math.hypot(drag.x, drag.y) >= MAX_TAP_MOVEMENT;
  const top = place.top ?? freeTops[tab];
  const style: CSSProperties = {
    '--entry-top': top === undefined ? `${DEFAULT_TOP_FRACTION * 100}%` : `${top}px`,
    ...(isDragged && { translate: `${drag.x}px ${drag.y}px`, transition: 'none' }),
  } as CSSProperties;

  const begin = ({ currentTarget, pointerId, clientX, clientY }: PointerEvent) => {
    currentTarget.setPointerCapture(pointerId);
    wasDragged.current = false;
    setDrag({ startX: clientX, startY: clientY, x: 0, y: 0 });
  };
  const move = ({ clientX, clientY }: PointerEvent) =>
    drag && setDrag({ ...drag, x: clientX - drag.startX, y: clientY - drag.startY });
  const end = ({ currentTarget }: PointerEvent<HTMLElement>) => {
    const page = currentTarget.offsetParent?.getBoundingClientRect();
    wasDragged.current = isDragged;
    if (isDragged && page) setPlace(placeAfterDrag(currentTarget.getBoundingClientRect(), page));
    setDrag(null);
  };
  return {
    buttonProps: { style, 'data-side': place.side, 'data-tucked': isTucked || undefined },
    handlers: {
      onPointerDown: begin,
      onPointerMove: move,
      onPointerUp: end,
      onPointerCancel: end,
    },
    /** Returns false for the click event at the end of a drag. */
    isTap: () => !wasDragged.current,
  };
}
