import { afterLayout } from '../frames/afterLayout';

interface PullListeners {
  readonly onPull: (distance: number) => void;
  readonly onRelease: (distance: number) => void;
}

/**
 * Listens for pulls at the top of a scroll container, by touch or by mouse. Returns the function
 * that removes the listeners.
 */
export function listenForPulls(scroller: HTMLElement, { onPull, onRelease }: PullListeners) {
  const listening = new AbortController();
  const { signal } = listening;
  let pull: Pull | null = null;
  /**
   * Element under the finger at the start. It receives `pointercancel` when the pull begins, so
   * that it no longer looks pressed.
   */
  let target: EventTarget | null = null;

  const begin = (point: Point | undefined, element: EventTarget | null) => {
    pull = point ? Pull.begin(point, element, scroller) : null;
    target = element;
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
    // The event isn't cancelable once the browser has started to scroll.
    if (follow(event.cancelable ? event.touches[0] : undefined)) event.preventDefault();
  };
  // Whether `touchMove` is registered. Only at the top, because a listener that may prevent
  // scrolling also delays it.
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
  // Suppresses the click on the row where a pull ends.
  scroller.addEventListener(
    'click',
    (event) => {
      if (wasPulled) event.stopPropagation();
      wasPulled = false;
    },
    { capture: true, signal },
  );
}

/**
 * Distance in pixels by which the content must be pulled down to start a refresh. It stays there
 * during the refresh.
 */
export const PULL_DISTANCE = 56;
/** Limit in pixels that the content approaches but never reaches, however far the finger moves. */
const MAX_CONTENT_OFFSET = 160;

export interface Point {
  readonly clientX: number;
  readonly clientY: number;
}

/**
 * Returns whether a downward movement may be a pull. It isn't if the list or an element under the
 * finger is scrolled down, or if such an element handles vertical movements itself.
 */
function canStartPull(target: EventTarget | null, scroller: Element): boolean {
  for (let element = target; element instanceof Element; element = element.parentElement) {
    if (element.scrollTop > 0 || /none|pan-x/.test(getComputedStyle(element).touchAction))
      return false;
    if (element === scroller) return true;
  }
  return false;
}

/** Movement of one finger, or of the mouse, that started at the top of the list. */
class Pull {
  private begun = false;
  /** Distance in pixels by which the content moves. The finger moves further. */
  distance = 0;

  private constructor(private readonly start: Point) {}

  static begin(start: Point, target: EventTarget | null, scroller: Element): Pull | null {
    return canStartPull(target, scroller) ? new Pull(start) : null;
  }

  /**
   * Returns whether this is a pull. Only the first direction counts: later the finger may also move
   * sideways.
   */
  follow({ clientX, clientY }: Point): boolean {
    const down = clientY - this.start.clientY;
    if (!this.begun && down <= Math.abs(clientX - this.start.clientX)) return false;
    this.begun = true;
    const pulled = Math.max(down, 0);
    this.distance = (pulled * MAX_CONTENT_OFFSET) / (pulled + MAX_CONTENT_OFFSET);
    return true;
  }
}
