import {
  type CSSProperties,
  type PointerEvent,
  type RefObject,
  useEffect,
  useRef,
  useState,
} from 'react';
import { onward } from '@/ui-kit/theme/onward';
import { quietTop } from './quietTop';

const REST_MS = 5000;
/** A page that has just been opened has its content by the first of them, or on a slow line by the second. */
const LOOKS_MS = [1000, 5000];
/** A finger that moves less has tapped. */
const SLOP = 6;
/** Of the height of the page. */
const USUAL_HEIGHT = 45 / 56;

interface Place {
  readonly side: 'left' | 'right';
  /** Its upper edge, in pixels of the page; null for the usual height. */
  readonly top: number | null;
  /** By the user: there it stays. */
  readonly isChosen: boolean;
}

interface Drag {
  readonly startX: number;
  readonly startY: number;
  readonly x: number;
  readonly y: number;
}

/** Where lines end: names, which begin them, stay in view. */
const usualPlace = (): Place => ({
  side: onward() > 0 ? 'right' : 'left',
  top: null,
  isChosen: false,
});

/** Where what was let go of comes to rest: at the nearer edge, as high as it was. */
function placeAfterDrag(entry: DOMRectReadOnly, page: DOMRectReadOnly): Place {
  const middle = entry.left + entry.width / 2 - page.left;
  const side = middle <= page.width / 2 ? 'left' : 'right';
  return { side, top: entry.top - page.top, isChosen: true };
}

interface Surroundings {
  readonly entry: RefObject<HTMLElement | null>;
  /** Over which it lies. */
  readonly tab: string;
  readonly isCovered: boolean;
  readonly isPointedAt: boolean;
}

/**
 * The entry rests half behind the edge, where nothing else is tapped, follows the finger, and tucks itself
 * away again when nobody touches it.
 */
export function useEntryPlace({ entry, tab, isCovered, isPointedAt }: Surroundings) {
  const [place, setPlace] = useState<Place>(usualPlace);
  const [drag, setDrag] = useState<Drag | null>(null);
  const [isTucked, setTucked] = useState(true);
  const wasDragged = useRef(false);
  const isHeld = isPointedAt || drag !== null;
  const isBusy = isHeld || isCovered;
  if (isHeld && isTucked) setTucked(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each tab has other things to tap
  useEffect(() => {
    if (isBusy || !isTucked || place.isChosen) return;
    const look = () => {
      const top = entry.current && quietTop(entry.current, USUAL_HEIGHT);
      setPlace((present) => (present.top === top ? present : { ...present, top }));
    };
    const timers = LOOKS_MS.map((delay) => setTimeout(look, delay));
    return () => timers.forEach(clearTimeout);
  }, [tab, isBusy, isTucked, place.isChosen, entry]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a place that was just taken is rested at anew
  useEffect(() => {
    if (isBusy || isTucked) return;
    const timer = setTimeout(() => setTucked(true), REST_MS);
    return () => clearTimeout(timer);
  }, [isBusy, isTucked, place]);

  const isDragged = drag !== null && Math.hypot(drag.x, drag.y) >= SLOP;
  const style: CSSProperties = {
    '--entry-top': place.top === null ? `${USUAL_HEIGHT * 100}%` : `${place.top}px`,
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
    look: { style, 'data-side': place.side, 'data-tucked': isTucked || undefined },
    handlers: {
      onPointerDown: begin,
      onPointerMove: move,
      onPointerUp: end,
      onPointerCancel: end,
    },
    /** The click that ends a drag isn't a tap. */
    isTap: () => !wasDragged.current,
  };
}
