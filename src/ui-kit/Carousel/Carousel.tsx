import useEmblaCarousel from 'embla-carousel-react';
import {
  type ReactElement,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { onEverySecond } from '@/platform/ticks';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';
import { type CarouselApi, glideToNext, WITHOUT_ANIMATION } from './glideToNext';

const TURN_SECONDS = 4;
/** In the library's own unit. A slide takes about 0.8 seconds. */
const DURATION = 23;
/**
 * Remaining distance, in pixels, at which a scroll is ended. The rest is invisible, but the library
 * would animate it until the next turn.
 */
const END_DISTANCE_PX = 0.3;

function endNearTarget(carousel: CarouselApi) {
  const { target, location, dragHandler, scrollBody } = carousel.internalEngine();
  const isJump = scrollBody.duration() === 0;
  const isNearTarget = !isJump && Math.abs(target.get() - location.get()) < END_DISTANCE_PX;
  if (isNearTarget && !dragHandler.pointerDown())
    carousel.scrollTo(carousel.selectedScrollSnap(), WITHOUT_ANIMATION);
}

/**
 * The neighbours of the current slide are smaller. They shrink towards it, so that their edges stay
 * visible.
 */
const [BEFORE_CURRENT_CLASSES, AFTER_CURRENT_CLASSES] = [
  'scale-90 origin-right rtl:origin-left',
  'scale-90 origin-left rtl:origin-right',
];

/**
 * Returns the keys of the slides, and makes them unique: some slides from the exchange have the
 * same key.
 */
function keysOf(slides: readonly ReactElement[]): readonly string[] {
  const keys = slides.map(({ key }) => String(key));
  return keys.map((key, index) => (keys.indexOf(key) === index ? key : `${key} ${index}`));
}

interface CarouselProps {
  /** Name for screen readers. */
  label: string;
  /**
   * Identified by their keys, so that the current slide stays when others are inserted before it.
   */
  slides: readonly ReactElement[];
  /** Called with the key of the new slide, also when the carousel turns automatically. */
  onChange?: (key: string) => void;
  /**
   * Width of a slide as a fraction of the carousel. With 0.8, for example, the edges of its
   * neighbours are visible. Such a carousel doesn't turn automatically, and stops at its first and
   * last slide.
   */
  slideWidth?: number;
  /** Key of the current slide. If omitted, the carousel keeps track of it itself. */
  currentKey?: string;
  /** For the height. */
  className?: string;
}

/**
 * Slides that the user can swipe and that turn automatically, with dots below. A single slide
 * doesn't move.
 */
export function Carousel({
  label,
  slides,
  onChange,
  slideWidth = 1,
  currentKey,
  className = '',
}: CarouselProps) {
  const keys = keysOf(slides);
  const [ownCurrentKey, setOwnCurrentKey] = useState(keys[0]);
  const currentIndex = Math.max(0, keys.indexOf(currentKey ?? ownCurrentKey ?? ''));
  const [initialIndex] = useState(currentIndex);
  const hasSeveralSlides = slides.length > 1;
  const turnsAutomatically = slideWidth === 1;
  const [view, carousel] = useEmblaCarousel({
    active: hasSeveralSlides,
    loop: turnsAutomatically,
    containScroll: turnsAutomatically ? 'trimSnaps' : false,
    duration: DURATION,
    startIndex: initialIndex,
    direction: document.dir === 'rtl' ? 'rtl' : 'ltr',
  });

  const jumpToCurrent = useEffectEvent(() => {
    if (carousel && carousel.selectedScrollSnap() !== currentIndex)
      carousel.reInit({ startIndex: currentIndex });
  });
  // In a layout effect, so that the wrong slide is never painted.
  const order = keys.join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: added and removed slides move the others
  useLayoutEffect(() => jumpToCurrent(), [currentIndex, order]);

  const selectSlide = useEffectEvent((index: number) => {
    const key = keys[index];
    if (key === undefined) return;
    setOwnCurrentKey(key);
    onChange?.(key);
  });

  useEffect(() => {
    if (!carousel) return;
    // When a page that was covered is shown again, the library creates a new carousel, which starts
    // at its initial slide.
    jumpToCurrent();
    const onSelect = () => selectSlide(carousel.selectedScrollSnap());
    const onReInit = () => jumpToCurrent();
    carousel.on('select', onSelect).on('reInit', onReInit).on('scroll', endNearTarget);
    return () =>
      void carousel.off('select', onSelect).off('reInit', onReInit).off('scroll', endNearTarget);
  }, [carousel]);

  // Slides don't turn automatically once the user has touched one, or while one has the keyboard
  // focus.
  const [isTouched, setTouched] = useState(false);
  const [hasFocus, setFocus] = useState(false);
  const isInUse = isTouched || hasFocus;
  const stopGlide = useRef<() => void>(null);
  useEffect(() => {
    if (!carousel || !hasSeveralSlides || !turnsAutomatically || isInUse || prefersReducedMotion())
      return;
    let seconds = 0;
    return onEverySecond(() => {
      seconds += 1;
      if (seconds % TURN_SECONDS === 0) stopGlide.current = glideToNext(carousel);
    });
  }, [carousel, hasSeveralSlides, turnsAutomatically, isInUse]);
  const handleTouch = () => {
    stopGlide.current?.();
    stopGlide.current = null;
    setTouched(true);
  };

  return (
    <section
      aria-label={label}
      aria-roledescription="carousel"
      onFocus={() => setFocus(true)}
      onBlur={() => setFocus(false)}
    >
      {/* The library needs the track's `offsetLeft` to be zero, hence `relative`. */}
      <div ref={view} onPointerDownCapture={handleTouch} className="relative overflow-hidden">
        <div
          className={`flex touch-pan-y will-change-transform ${turnsAutomatically || hasSeveralSlides ? '' : 'justify-center'} ${className}`}
        >
          {slides.map((slide, index) => (
            <div
              key={keys[index]}
              style={{ flexBasis: `${slideWidth * 100}%` }}
              className={`relative min-w-0 shrink-0 grow-0 ${turnsAutomatically ? '' : 'transition-transform duration-200'} ${turnsAutomatically || index === currentIndex ? '' : index < currentIndex ? BEFORE_CURRENT_CLASSES : AFTER_CURRENT_CLASSES}`}
            >
              <div inert={index !== currentIndex} className="h-full">
                {slide}
              </div>
              {!turnsAutomatically && index !== currentIndex && (
                <button
                  type="button"
                  aria-hidden
                  tabIndex={-1}
                  onClick={() => carousel?.scrollTo(index)}
                  className="absolute inset-0"
                />
              )}
            </div>
          ))}
        </div>
      </div>
      {hasSeveralSlides && (
        <div aria-hidden={turnsAutomatically} className="mt-3 flex justify-center gap-1.5">
          {slides.map((_, index) => {
            const Dot = turnsAutomatically ? 'span' : 'button';
            return (
              <Dot
                // biome-ignore lint/suspicious/noArrayIndexKey: dots are identified by their position
                key={index}
                {...(!turnsAutomatically && {
                  type: 'button',
                  'aria-label': `${label} ${index + 1}`,
                  'aria-current': index === currentIndex,
                  onClick: () => carousel?.scrollTo(index),
                })}
                className={`h-1.5 rounded-full ${index === currentIndex ? 'w-4 bg-accent' : 'w-1.5 bg-fill-strong'}`}
              />
            );
          })}
        </div>
      )}
    </section>
  );
}
