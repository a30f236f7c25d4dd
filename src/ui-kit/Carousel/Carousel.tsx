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
import { type CarouselApi, glideToNext } from './glideToNext';

const TURN_SECONDS = 4;
/** In the library's own unit. A slide takes about 0.8 seconds. */
const DURATION = 23;
/**
 * Remaining distance, in pixels, at which a scroll is ended. The rest is invisible, but the library
 * would animate it until the next turn.
 */
const STANDS = 0.3;

function endWhenItStands(carousel: CarouselApi) {
  const { target, location, dragHandler, scrollBody } = carousel.internalEngine();
  const isJump = scrollBody.duration() === 0;
  const isThere = !isJump && Math.abs(target.get() - location.get()) < STANDS;
  if (isThere && !dragHandler.pointerDown()) carousel.scrollTo(carousel.selectedScrollSnap(), true);
}

/**
 * The neighbours of the current slide are smaller. They shrink towards it, so that their edges stay
 * visible.
 */
const [BEFORE, AFTER] = [
  'scale-90 origin-right rtl:origin-left',
  'scale-90 origin-left rtl:origin-right',
];

/**
 * Returns the keys of the slides, and makes them unique: some slides from the exchange have the
 * same key.
 */
function keysOf(slides: readonly ReactElement[]): readonly string[] {
  const keys = slides.map(({ key }) => String(key));
  return keys.map((key, place) => (keys.indexOf(key) === place ? key : `${key} ${place}`));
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
  share?: number;
  /** Key of the current slide. If omitted, the carousel keeps track of it itself. */
  shown?: string;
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
  share: slideWidth = 1,
  shown: wanted,
  className = '',
}: CarouselProps) {
  const keys = keysOf(slides);
  const [turnedTo, setTurnedTo] = useState(keys[0]);
  const shown = Math.max(0, keys.indexOf(wanted ?? turnedTo ?? ''));
  const [first] = useState(shown);
  const isSeries = slides.length > 1;
  const turns = slideWidth === 1;
  const [view, carousel] = useEmblaCarousel({
    active: isSeries,
    loop: turns,
    containScroll: turns ? 'trimSnaps' : false,
    duration: DURATION,
    startIndex: first,
    direction: document.dir === 'rtl' ? 'rtl' : 'ltr',
  });

  const standAtShown = useEffectEvent(() => {
    if (carousel && carousel.selectedScrollSnap() !== shown) carousel.reInit({ startIndex: shown });
  });
  // In a layout effect, so that the wrong slide is never painted.
  const order = keys.join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: added and removed slides move the others
  useLayoutEffect(() => standAtShown(), [shown, order]);

  const turnTo = useEffectEvent((place: number) => {
    const key = keys[place];
    if (key === undefined) return;
    setTurnedTo(key);
    onChange?.(key);
  });

  useEffect(() => {
    if (!carousel) return;
    // When a page that was covered is shown again, the library creates a new carousel, which starts
    // at its initial slide.
    standAtShown();
    const onSelect = () => turnTo(carousel.selectedScrollSnap());
    const onAnew = () => standAtShown();
    carousel.on('select', onSelect).on('reInit', onAnew).on('scroll', endWhenItStands);
    return () =>
      void carousel.off('select', onSelect).off('reInit', onAnew).off('scroll', endWhenItStands);
  }, [carousel]);

  // Slides don't turn automatically once the user has touched one, or while one has the keyboard
  // focus.
  const [isTouched, setTouched] = useState(false);
  const [hasFocus, setFocus] = useState(false);
  const isRead = isTouched || hasFocus;
  const stopGlide = useRef<() => void>(null);
  useEffect(() => {
    if (!carousel || !isSeries || !turns || isRead || prefersReducedMotion()) return;
    let seconds = 0;
    return onEverySecond(() => {
      seconds += 1;
      if (seconds % TURN_SECONDS === 0) stopGlide.current = glideToNext(carousel);
    });
  }, [carousel, isSeries, turns, isRead]);
  const take = () => {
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
      <div ref={view} onPointerDownCapture={take} className="relative overflow-hidden">
        <div
          className={`flex touch-pan-y will-change-transform ${turns || isSeries ? '' : 'justify-center'} ${className}`}
        >
          {slides.map((slide, index) => (
            <div
              key={keys[index]}
              style={{ flexBasis: `${slideWidth * 100}%` }}
              className={`relative min-w-0 shrink-0 grow-0 ${turns ? '' : 'transition-transform duration-200'} ${turns || index === shown ? '' : index < shown ? BEFORE : AFTER}`}
            >
              <div inert={index !== shown} className="h-full">
                {slide}
              </div>
              {!turns && index !== shown && (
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
      {isSeries && (
        <div aria-hidden={turns} className="mt-3 flex justify-center gap-1.5">
          {slides.map((_, index) => {
            const Dot = turns ? 'span' : 'button';
            return (
              <Dot
                // biome-ignore lint/suspicious/noArrayIndexKey: dots are identified by their position
                key={index}
                {...(!turns && {
                  type: 'button',
                  'aria-label': `${label} ${index + 1}`,
                  'aria-current': index === shown,
                  onClick: () => carousel?.scrollTo(index),
                })}
                className={`h-1.5 rounded-full ${index === shown ? 'w-4 bg-accent' : 'w-1.5 bg-fill-strong'}`}
              />
            );
          })}
        </div>
      )}
    </section>
  );
}
