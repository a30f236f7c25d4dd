import { type RefObject, useLayoutEffect } from 'react';
import { blockDoubleTap } from '@/ui-kit/overlays/blockDoubleTap';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';
import type { Transition } from '../routes/PageDefinition';
import { endMove, type Move } from '../stack/pageStack';

interface Motion {
  readonly page: Keyframe[];
  readonly below?: Keyframe[];
  readonly duration: number;
  readonly easing: string;
}

/**
 * Duration and easing of a page that slides in or out. Elements that move along with a page use the
 * same.
 */
export const PAGE_MOTION = { duration: 320, easing: 'cubic-bezier(0.25, 0.8, 0.3, 1)' };

/**
 * Keyframes of a page that moves in; it moves out in reverse. They use only properties that
 * browsers animate without the main thread.
 */
const MOTIONS: Record<Transition, () => Motion> = {
  slide: () => ({
    page: [{ transform: `translateX(${100 * readingDirectionSign()}%)` }, { transform: 'none' }],
    below: [
      { transform: 'none', opacity: 1 },
      { transform: `translateX(${-25 * readingDirectionSign()}%)`, opacity: 0.5 },
    ],
    ...PAGE_MOTION,
  }),
  slideUp: () => ({
    page: [{ transform: 'translateY(100%)' }, { transform: 'none' }],
    duration: 300,
    easing: 'cubic-bezier(0, 0, 0.58, 1)',
  }),
};

/** Starts the animation of a page within `stack`, the element that contains all pages. */
export function animatePageMove(stack: HTMLElement, { kind, page, below }: Move): Animation[] {
  const { duration, easing, ...motion } = MOTIONS[page.definition.transition ?? 'slide']();
  const animate = (key: string, frames: Keyframe[] = []) => {
    const element = stack.querySelector(`[data-page="${key}"]`);
    const keyframes = kind === 'in' ? frames : frames.toReversed();
    return element && keyframes.length
      ? [element.animate(keyframes, { duration, easing, fill: 'both' })]
      : [];
  };
  return [...animate(page.key, motion.page), ...animate(below.key, motion.below)];
}

export const prefersReducedMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** Animates a page in or out, and calls `endMove` afterwards. */
export function usePageMove(stack: RefObject<HTMLElement | null>, move: Move | null) {
  useLayoutEffect(() => {
    if (!move || move.followsFinger || !stack.current) return;
    if (!move.isBack) blockDoubleTap();
    const animations = prefersReducedMotion() ? [] : animatePageMove(stack.current, move);
    if (!animations.length) {
      endMove(move);
      return;
    }
    const finished = Promise.all(animations.map((animation) => animation.finished));
    // `finished` is rejected if another move interrupts this one. That move then calls `endMove`.
    finished.then(() => endMove(move)).catch(() => {});
    return () => {
      for (const animation of animations) animation.cancel();
    };
  }, [stack, move]);
}
