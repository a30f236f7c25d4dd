import { type RefObject, useLayoutEffect } from 'react';
import { endMove, type Move } from '../stack/pageStack';
import { movePages } from './movePages';

const prefersStillness = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** Plays the way of a page in or out, and says when it is over. */
export function usePageMove(stack: RefObject<HTMLElement | null>, move: Move | null) {
  useLayoutEffect(() => {
    if (!move || move.followsFinger || !stack.current) return;
    const animations = prefersStillness() ? [] : movePages(stack.current, move);
    if (!animations.length) {
      endMove(move);
      return;
    }
    const over = Promise.all(animations.map((animation) => animation.finished));
    // A move that the next one cuts short is rejected; the next one ends it.
    over.then(() => endMove(move)).catch(() => {});
    return () => {
      for (const animation of animations) animation.cancel();
    };
  }, [stack, move]);
}
