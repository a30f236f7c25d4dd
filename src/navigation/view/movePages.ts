import { type RefObject, useLayoutEffect } from 'react';
import { coverLastTap } from '@/ui-kit/overlays/coverLastTap';
import { onward } from '@/ui-kit/theme/onward';
import type { Transition } from '../routes/PageRow';
import { endMove, type Move } from '../stack/pageStack';

interface Motion {
  readonly page: Keyframe[];
  readonly below?: Keyframe[];
  readonly duration: number;
  readonly easing: string;
}

/** What moves along with a page does it in step. */
export const PAGE_MOTION = { duration: 320, easing: 'cubic-bezier(0.25, 0.8, 0.3, 1)' };

/** How a page comes in; it leaves the same way back. Only what the compositor moves by itself. */
const MOTIONS: Record<Transition, () => Motion> = {
  slide: () => ({
    page: [{ transform: `translateX(${100 * onward()}%)` }, { transform: 'none' }],
    below: [
      { transform: 'none', opacity: 1 },
      { transform: `translateX(${-25 * onward()}%)`, opacity: 0.5 },
    ],
    ...PAGE_MOTION,
  }),
  slideUp: () => ({
    page: [{ transform: 'translateY(100%)' }, { transform: 'none' }],
    duration: 300,
    easing: 'cubic-bezier(0, 0, 0.58, 1)',
  }),
};

/** Starts a page's way in or out within the element that holds all pages. */
export function movePages(stack: HTMLElement, { kind, page, below }: Move): Animation[] {
  const { duration, easing, ...motion } = MOTIONS[page.row.transition ?? 'slide']();
  const animate = (key: string, frames: Keyframe[] = []) => {
    const element = stack.querySelector(`[data-page="${key}"]`);
    const way = kind === 'in' ? frames : frames.toReversed();
    return element && way.length ? [element.animate(way, { duration, easing, fill: 'both' })] : [];
  };
  return [...animate(page.key, motion.page), ...animate(below.key, motion.below)];
}

export const prefersStillness = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** Plays the way of a page in or out, and says when it is over. */
export function usePageMove(stack: RefObject<HTMLElement | null>, move: Move | null) {
  useLayoutEffect(() => {
    if (!move || move.followsFinger || !stack.current) return;
    if (!move.isBack) coverLastTap();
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
