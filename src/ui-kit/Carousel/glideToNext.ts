import type { UseEmblaCarouselType } from 'embla-carousel-react';
import { readingDirectionSign } from '../theme/readingDirectionSign';

export type CarouselApi = NonNullable<UseEmblaCarouselType[1]>;

/** Makes the library's scroll functions move the slides immediately. */
export const WITHOUT_ANIMATION = true;

const TIMING = { duration: 800, easing: 'cubic-bezier(0.4, 0, 0.2, 1)' };

/**
 * Turns to the next slide with a browser animation, as the library would run a script in every
 * frame. Returns the function that stops the slides where they are, for when the user touches them.
 */
export function glideToNext(carousel: CarouselApi): () => void {
  const getCurrentSlide = () => carousel.slideNodes()[carousel.selectedScrollSnap()] as HTMLElement;
  const previousSlide = getCurrentSlide();
  const startX = previousSlide.getBoundingClientRect().x;
  carousel.scrollNext(WITHOUT_ANIMATION);
  const nextSlide = getCurrentSlide();
  const jumpDistance = previousSlide.getBoundingClientRect().x - startX;
  const width = nextSlide.offsetWidth * readingDirectionSign();
  const animations = [
    previousSlide.animate(
      { translate: [`${-jumpDistance}px`, `${-jumpDistance - width}px`] },
      TIMING,
    ),
    nextSlide.animate({ translate: [`${width}px`, '0px'] }, TIMING),
  ];
  return () => {
    const remainingDistance = Number.parseFloat(getComputedStyle(nextSlide).translate) || 0;
    for (const animation of animations) animation.cancel();
    // Since the jump, the library's duration is zero, so this moves the track immediately.
    const snapsToSlide = false;
    carousel
      .internalEngine()
      .scrollTo.distance(remainingDistance * readingDirectionSign(), snapsToSlide);
  };
}
