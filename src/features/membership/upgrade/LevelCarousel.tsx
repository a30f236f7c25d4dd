/*
 * Lets users choose a level by scrolling a row of medals or tapping one. The scroll position
 * leads: a tap only scrolls, and `updateMedals` reports the medal that arrives in the centre
 * through `onSelect`. The parent keeps `selectedIndex`, which sets the position once, on mounting.
 */
import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type MembershipLevel, vipNumberOf } from '@/data/membership';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';
import { VipMedal } from '@/views/membership';
import './levelCarousel.css';

interface LevelCarouselProps {
  readonly levels: readonly MembershipLevel[];
  readonly selectedIndex: number;
  readonly onSelect: (index: number) => void;
}

/** Row of medals. The one in the centre is large, its neighbours are partly visible. */
export function LevelCarousel({ levels, selectedIndex, onSelect }: LevelCarouselProps) {
  const row = useRef<HTMLDivElement>(null);
  // The 1 avoids a division by 0 while there is no slide or it has no width.
  const slideWidth = () => (row.current?.firstElementChild as HTMLElement | null)?.offsetWidth || 1;

  /**
   * Sets the size of each medal by its distance from the centre, and selects the one in the centre.
   */
  const updateMedals = () => {
    if (!row.current) return;
    // Position in slides: 300 at a width of 200 is 1.5. Slides 1 and 2 then have the distance 0.5,
    // and the rest are capped at 1.
    const position = Math.abs(row.current.scrollLeft) / slideWidth();
    for (const [index, slide] of [...row.current.children].entries()) {
      const distance = Math.min(Math.abs(index - position), 1);
      (slide as HTMLElement).style.setProperty('--distance', String(distance));
    }
    const nearest = Math.round(position);
    // Selects only within a tenth of a slide from the centre: 1.95 selects slide 2, while 1.5
    // selects nothing. The first condition avoids repeated calls for the same medal.
    if (nearest !== selectedIndex && Math.abs(nearest - position) < 0.1) onSelect(nearest);
  };
  const moveTo = (index: number, behavior: ScrollBehavior) => {
    row.current?.scrollTo({ left: index * slideWidth() * readingDirectionSign(), behavior });
  };

  // An effect event reads the current props without being a dependency, so later selections don't
  // make the row jump. The layout effect places the row before the first paint.
  const showSelected = useEffectEvent(() => {
    moveTo(selectedIndex, 'instant');
    updateMedals();
  });
  useLayoutEffect(() => showSelected(), []);
  return (
    <div ref={row} onScroll={updateMedals} className="level-carousel">
      {levels.map((level, index) => (
        <button
          key={level.levelId}
          type="button"
          aria-pressed={index === selectedIndex}
          onClick={() => moveTo(index, prefersReducedMotion() ? 'instant' : 'smooth')}
          className="level-slide"
        >
          <VipMedal level={vipNumberOf(level) ?? 0} />
        </button>
      ))}
    </div>
  );
}
