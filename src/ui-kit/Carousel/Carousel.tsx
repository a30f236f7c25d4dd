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
/** In the library's measure: a slide stands after 0.8 seconds. */
const DURATION = 23;
/** In pixels. Nobody sees a slide go on for less; the easing would take until the next turn for it. */
const STANDS = 0.3;

function endWhenItStands(carousel: CarouselApi) {
  const { target, location, dragHandler, scrollBody } = carousel.internalEngine();
  const isJump = scrollBody.duration() === 0;
  const isThere = !isJump && Math.abs(target.get() - location.get()) < STANDS;
  if (isThere && !dragHandler.pointerDown()) carousel.scrollTo(carousel.selectedScrollSnap(), true);
}

/** The neighbours of the one that is shown are smaller, and stay close to it: their edges are in view. */
const [BEFORE, AFTER] = [
  'scale-90 origin-right rtl:origin-left',
  'scale-90 origin-left rtl:origin-right',
];

/** Some that the exchange sends share theirs. */
function keysOf(slides: readonly ReactElement[]): readonly string[] {
  const keys = slides.map(({ key }) => String(key));
  return keys.map((key, place) => (keys.indexOf(key) === place ? key : `${key} ${place}`));
}

interface CarouselProps {
  /** What it shows, for those who can't see it. */
  label: string;
  /** Each is known by its key: the one that is shown stays when others come before it. */
  slides: readonly ReactElement[];
  /** Hears the key of the slide to which the user has turned. */
  onChange?: (key: string) => void;
  /**
   * The part of the width that a slide takes, where its neighbours show beside it: 0.8. Such slides
   * stand still, and there is a first and a last one.
   */
  share?: number;
  /** The key of the one that is shown; without it the carousel keeps that to itself. */
  shown?: string;
  /** For its height. */
  className?: string;
}

/** Slides that follow the finger and turn by themselves, with dots below. One alone just stands there. */
export function Carousel({
  label,
  slides,
  onChange,
  share = 1,
  shown: wanted,
  className = '',
}: CarouselProps) {
  const keys = keysOf(slides);
  const [turnedTo, setTurnedTo] = useState(keys[0]);
  const shown = Math.max(0, keys.indexOf(wanted ?? turnedTo ?? ''));
  const [first] = useState(shown);
  const isSeries = slides.length > 1;
  const turns = share === 1;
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
  // Before anybody sees another one in its place.
  const order = keys.join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: slides that come or go move the others
  useLayoutEffect(() => standAtShown(), [shown, order]);

  const turnTo = useEffectEvent((place: number) => {
    const key = keys[place];
    if (key === undefined) return;
    setTurnedTo(key);
    onChange?.(key);
  });

  useEffect(() => {
    if (!carousel) return;
    // A page that another one has covered gets a new carousel, which stands at its beginning.
    standAtShown();
    const onSelect = () => turnTo(carousel.selectedScrollSnap());
    const onAnew = () => standAtShown();
    carousel.on('select', onSelect).on('reInit', onAnew).on('scroll', endWhenItStands);
    return () =>
      void carousel.off('select', onSelect).off('reInit', onAnew).off('scroll', endWhenItStands);
  }, [carousel]);

  // Whoever has taken hold of a slide reads it in their own time, as does whoever is on it with the keyboard.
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
      {/* The library measures where slides lie from here: the track is a place of its own to them. */}
      <div ref={view} onPointerDownCapture={take} className="relative overflow-hidden">
        <div
          className={`flex touch-pan-y will-change-transform ${turns || isSeries ? '' : 'justify-center'} ${className}`}
        >
          {slides.map((slide, index) => (
            <div
              key={keys[index]}
              style={{ flexBasis: `${share * 100}%` }}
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
                // biome-ignore lint/suspicious/noArrayIndexKey: a dot is its place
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
