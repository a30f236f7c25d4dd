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
  /** Its upper edge, in pixels of the page, where the user has put it: there it stays. */
  readonly top: number | null;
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
});

/** Where what was let go of comes to rest: at the nearer edge, as high as it was. */
function placeAfterDrag(entry: DOMRectReadOnly, page: DOMRectReadOnly): Place {
  const middle = entry.left + entry.width / 2 - page.left;
  const side = middle <= page.width / 2 ? 'left' : 'right';
  return { side, top: entry.top - page.top };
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
  /** By tab: each has other things to tap, and the entry begins where it last lay there. */
  const [quietTops, setQuietTops] = useState<Readonly<Record<string, number>>>({});
  const [drag, setDrag] = useState<Drag | null>(null);
  const [isTucked, setTucked] = useState(true);
  const wasDragged = useRef(false);
  const isHeld = isPointedAt || drag !== null;
  const isBusy = isHeld || isCovered;
  if (isHeld && isTucked) setTucked(false);

  const isChosen = place.top !== null;
  useEffect(() => {
    if (isBusy || !isTucked || isChosen) return;
    const look = () => {
      const top = entry.current && quietTop(entry.current, USUAL_HEIGHT);
      if (top !== null)
        setQuietTops((tops) => (tops[tab] === top ? tops : { ...tops, [tab]: top }));
    };
    const timers = LOOKS_MS.map((delay) => setTimeout(look, delay));
    return () => timers.forEach(clearTimeout);
  }, [tab, isBusy, isTucked, isChosen, entry]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a place that was just taken is rested at anew
  useEffect(() => {
    if (isBusy || isTucked) return;
    const timer = setTimeout(() => setTucked(true), REST_MS);
    return () => clearTimeout(timer);
  }, [isBusy, isTucked, place]);

  const isDragged = drag !== null && Math.hypot(drag.x, drag.y) >= SLOP;
  const top = place.top ?? quietTops[tab];
  const style: CSSProperties = {
    '--entry-top': top === undefined ? `${USUAL_HEIGHT * 100}%` : `${top}px`,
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
