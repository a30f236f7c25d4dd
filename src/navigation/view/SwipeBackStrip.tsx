import { type PointerEvent as ReactPointerEvent, type RefObject, useRef } from 'react';
import { flushSync } from 'react-dom';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';
import { isBackIntercepted, pressBack } from '../pressBack';
import { endMove, type Move, pageStack } from '../stack/pageStack';
import { animatePageMove } from './animatePageMove';

/** Minimum speed of a flick, in pixels per millisecond. A flick goes back whatever its length. */
const MIN_FLICK_SPEED = 0.4;

/**
 * Returns the animation that follows the finger. Null if the page doesn't move in from the side, or
 * if a back gesture would not close it.
 */
function createBackMove(): Move | null {
  const { pages, move } = pageStack.getState();
  const [below, page] = pages.slice(-2);
  const slides = (page?.definition.transition ?? 'slide') === 'slide';
  if (!below || !page || !slides || move || isBackIntercepted()) return null;
  return { kind: 'out', page, below, followsFinger: true };
}

/** A swipe from the edge. The top page follows the finger, then moves out or back into place. */
class Swipe {
  private speed = 0;
  private progress = 0;
  private x: number;
  private time: number;

  private constructor(
    private readonly move: Move | null,
    private readonly animations: readonly Animation[],
    private readonly from: PointerEvent,
    private readonly width: number,
  ) {
    this.x = from.clientX;
    this.time = from.timeStamp;
  }

  static begin(stack: HTMLElement, from: PointerEvent): Swipe {
    const move = createBackMove();
    if (!move) return new Swipe(null, [], from, stack.clientWidth);
    flushSync(() => pageStack.setState({ move }));
    const animations = animatePageMove(stack, move);
    for (const animation of animations) {
      animation.pause();
      animation.effect?.updateTiming({ easing: 'linear' });
    }
    return new Swipe(move, animations, from, stack.clientWidth);
  }

  follow({ clientX, timeStamp }: PointerEvent) {
    this.speed = ((clientX - this.x) * readingDirectionSign()) / Math.max(timeStamp - this.time, 1);
    this.x = clientX;
    this.time = timeStamp;
    const distance = (clientX - this.from.clientX) * readingDirectionSign();
    this.progress = Math.min(Math.max(distance / this.width, 0), 1);
    for (const animation of this.animations) {
      const { duration } = animation.effect?.getTiming() ?? {};
      animation.currentTime = this.progress * Number(duration);
    }
  }

  async release({ cancelled }: { cancelled: boolean }) {
    const goesBack =
      !cancelled &&
      (this.speed > MIN_FLICK_SPEED || (this.progress > 0.5 && this.speed > -MIN_FLICK_SPEED));
    for (const animation of this.animations) {
      animation.updatePlaybackRate(goesBack ? 1 : -1);
      animation.play();
    }
    await Promise.allSettled(this.animations.map((animation) => animation.finished));
    flushSync(() => {
      if (goesBack && pageStack.getState().move === this.move) {
        pressBack({ animated: this.move === null });
      }
      if (this.move) endMove(this.move);
    });
    for (const animation of this.animations) animation.cancel();
  }
}

/**
 * Strip along the left edge, or the right one in right-to-left languages. A swipe that starts there
 * goes back.
 */
export function SwipeBackStrip({ stack }: { readonly stack: RefObject<HTMLElement | null> }) {
  const swipe = useRef<Swipe>(null);
  const begin = ({ nativeEvent, currentTarget, isPrimary }: ReactPointerEvent) => {
    if (!isPrimary || !stack.current) return;
    swipe.current = Swipe.begin(stack.current, nativeEvent);
    currentTarget.setPointerCapture(nativeEvent.pointerId);
  };
  const release = (result: { cancelled: boolean }) => {
    swipe.current?.release(result);
    swipe.current = null;
  };
  return (
    <div
      className="absolute inset-y-0 start-0 w-4 touch-none"
      onPointerDown={begin}
      onPointerMove={({ nativeEvent }) => swipe.current?.follow(nativeEvent)}
      onPointerUp={() => release({ cancelled: false })}
      onPointerCancel={() => release({ cancelled: true })}
    />
  );
}
