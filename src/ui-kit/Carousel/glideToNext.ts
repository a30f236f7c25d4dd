import type { UseEmblaCarouselType } from 'embla-carousel-react';
import { onward } from '../theme/onward';

export type CarouselApi = NonNullable<UseEmblaCarouselType[1]>;

const TIMING = { duration: 800, easing: 'cubic-bezier(0.4, 0, 0.2, 1)' };

/**
 * Turns to the next slide. The library would move its track by script, for each picture anew: here it
 * jumps, and the browser lets both slides glide by itself. Answers how to stop them where they are, for
 * a finger that takes hold of them.
 */
export function glideToNext(carousel: CarouselApi): () => void {
  const shown = () => carousel.slideNodes()[carousel.selectedScrollSnap()] as HTMLElement;
  const leaving = shown();
  const place = leaving.getBoundingClientRect().x;
  carousel.scrollNext(true);
  const arriving = shown();
  const moved = leaving.getBoundingClientRect().x - place;
  const width = arriving.offsetWidth * onward();
  const glides = [
    leaving.animate({ translate: [`${-moved}px`, `${-moved - width}px`] }, TIMING),
    arriving.animate({ translate: [`${width}px`, '0px'] }, TIMING),
  ];
  return () => {
    const rest = Number.parseFloat(getComputedStyle(arriving).translate) || 0;
    for (const glide of glides) glide.cancel();
    // Since its last jump the library moves at once.
    carousel.internalEngine().scrollTo.distance(rest * onward(), false);
  };
}
