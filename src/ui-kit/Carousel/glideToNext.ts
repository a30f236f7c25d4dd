import type { UseEmblaCarouselType } from 'embla-carousel-react';
import { readingDirectionSign } from '../theme/readingDirectionSign';

export type CarouselApi = NonNullable<UseEmblaCarouselType[1]>;

const TIMING = { duration: 800, easing: 'cubic-bezier(0.4, 0, 0.2, 1)' };

/**
 * Turns to the next slide with a browser animation, as the library would run a script in every
 * frame. Returns the function that stops the slides where they are, for when the user touches them.
 */
export function glideToNext(carousel: CarouselApi): () => void {
  const shown = () => carousel.slideNodes()[carousel.selectedScrollSnap()] as HTMLElement;
  const leaving = shown();
  const place = leaving.getBoundingClientRect().x;
  carousel.scrollNext(true);
  const arriving = shown();
  const moved = leaving.getBoundingClientRect().x - place;
  const width = arriving.offsetWidth * readingDirectionSign();
  const glides = [
    leaving.animate({ translate: [`${-moved}px`, `${-moved - width}px`] }, TIMING),
    arriving.animate({ translate: [`${width}px`, '0px'] }, TIMING),
  ];
  return () => {
    const rest = Number.parseFloat(getComputedStyle(arriving).translate) || 0;
    for (const glide of glides) glide.cancel();
    // Since the jump, the library's duration is zero, so this moves the track immediately.
    carousel.internalEngine().scrollTo.distance(rest * readingDirectionSign(), false);
  };
}
