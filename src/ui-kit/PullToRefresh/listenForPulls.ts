import { afterLayout } from '../frames/afterLayout';

interface PullListeners {
  readonly onPull: (distance: number) => void;
  readonly onRelease: (distance: number) => void;
}

/** Hears of every pull at the top of a scroller, by touch or by mouse. */
export function listenForPulls(scroller: HTMLElement, { onPull, onRelease }: PullListeners) {
  const listening = new AbortController();
  const { signal } = listening;
  let pull: Pull | null = null;
  /** What the finger came down on: it is not pressed any more once the finger pulls. */
  let target: EventTarget | null = null;

  const begin = (point: Point | undefined, on: EventTarget | null) => {
    pull = point ? Pull.begin(point, on, scroller) : null;
    target = on;
  };
  const follow = (point: Point | undefined): boolean => {
    if (!pull) return false;
    const wasPull = pull.distance > 0;
    if (!point || !pull.follow(point)) {
      release();
      return false;
    }
    if (!wasPull) target?.dispatchEvent(new PointerEvent('pointercancel', { bubbles: true }));
    onPull(pull.distance);
    return true;
  };
  const release = () => {
    if (pull?.distance) onRelease(pull.distance);
    pull = null;
  };

  scroller.addEventListener(
    'touchstart',
    (event) => begin(event.touches.length === 1 ? event.touches[0] : undefined, event.target),
    { passive: true, signal },
  );
  scroller.addEventListener('touchend', release, { signal });
  scroller.addEventListener('touchcancel', release, { signal });
  const touchMove = (event: TouchEvent) => {
    // Once the browser scrolls, the movement is its own.
    if (follow(event.cancelable ? event.touches[0] : undefined)) event.preventDefault();
  };
  // A listener that may prevent scrolling delays it: away from the top there is none.
  let isListening = false;
  const listenAtTop = () => {
    const isAtTop = scroller.scrollTop <= 0;
    if (isAtTop === isListening) return;
    isListening = isAtTop;
    if (isAtTop) scroller.addEventListener('touchmove', touchMove, { passive: false, signal });
    else scroller.removeEventListener('touchmove', touchMove);
  };
  const stopWaiting = afterLayout(scroller, listenAtTop);
  scroller.addEventListener('scroll', listenAtTop, { passive: true, signal });

  listenForMouse(scroller, { begin, follow, release }, signal);
  return () => {
    stopWaiting();
    listening.abort();
  };
}

interface PullSteps {
  readonly begin: (point: Point, target: EventTarget | null) => void;
  readonly follow: (point: Point) => boolean;
  readonly release: () => void;
}

function listenForMouse(scroller: HTMLElement, steps: PullSteps, signal: AbortSignal) {
  let wasPulled = false;
  scroller.addEventListener(
    'mousedown',
    (event) => {
      wasPulled = false;
      if (event.button === 0) steps.begin(event, event.target);
    },
    { signal },
  );
  window.addEventListener(
    'mousemove',
    (event) => {
      if (!steps.follow(event)) return;
      wasPulled = true;
      getSelection()?.removeAllRanges();
    },
    { signal },
  );
  window.addEventListener('mouseup', steps.release, { signal });
  // The row on which a pull ends has not been clicked.
  scroller.addEventListener(
    'click',
    (event) => {
      if (wasPulled) event.stopPropagation();
      wasPulled = false;
    },
    { capture: true, signal },
  );
}

/** So far down the content rests while it is refreshed; a finger that has drawn it so far may let go. */
export const PULL_DISTANCE = 56;
/** The further it is drawn, the harder it goes: it never gets below this. */
const FURTHEST = 160;

export interface Point {
  readonly clientX: number;
  readonly clientY: number;
}

/** Nothing between the finger and the list's own top may want the movement for itself. */
function isAtTop(target: EventTarget | null, scroller: Element): boolean {
  for (let at = target; at instanceof Element; at = at.parentElement) {
    if (at.scrollTop > 0 || /none|pan-x/.test(getComputedStyle(at).touchAction)) return false;
    if (at === scroller) return true;
  }
  return false;
}

/** One finger, or the mouse, from the moment it comes down at the top of a list. */
class Pull {
  private begun = false;
  distance = 0;

  private constructor(private readonly start: Point) {}

  static begin(start: Point, target: EventTarget | null, scroller: Element): Pull | null {
    return isAtTop(target, scroller) ? new Pull(start) : null;
  }

  /** Answers whether this is a pull: its first direction decides. */
  follow({ clientX, clientY }: Point): boolean {
    const down = clientY - this.start.clientY;
    if (!this.begun && down <= Math.abs(clientX - this.start.clientX)) return false;
    this.begun = true;
    const way = Math.max(down, 0);
    this.distance = (way * FURTHEST) / (way + FURTHEST);
    return true;
  }
}
