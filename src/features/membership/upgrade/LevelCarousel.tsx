import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type MembershipLevel, vipNumberOf } from '@/data/membership';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { readingDirectionSign } from '@/ui-kit/theme/readingDirectionSign';
import { VipMedal } from '@/views/membership';
import './levelCarousel.css';

interface LevelCarouselProps {
  readonly levels: readonly MembershipLevel[];
  readonly shown: number;
  readonly onShow: (index: number) => void;
}

/** Row of medals. The one in the centre is large, its neighbours are partly visible. */
export function LevelCarousel({ levels, shown, onShow }: LevelCarouselProps) {
  const row = useRef<HTMLDivElement>(null);
  const slideWidth = () => (row.current?.firstElementChild as HTMLElement | null)?.offsetWidth || 1;

  /**
   * Sets the size of each medal by its distance from the centre, and selects the one in the centre.
   */
  const follow = () => {
    if (!row.current) return;
    const at = Math.abs(row.current.scrollLeft) / slideWidth();
    for (const [index, slide] of [...row.current.children].entries()) {
      const away = Math.min(Math.abs(index - at), 1);
      (slide as HTMLElement).style.setProperty('--away', String(away));
    }
    const nearest = Math.round(at);
    if (nearest !== shown && Math.abs(nearest - at) < 0.1) onShow(nearest);
  };
  const moveTo = (index: number, behavior: ScrollBehavior) => {
    row.current?.scrollTo({ left: index * slideWidth() * readingDirectionSign(), behavior });
  };

  const begin = useEffectEvent(() => {
    moveTo(shown, 'instant');
    follow();
  });
  useLayoutEffect(() => begin(), []);
  return (
    <div ref={row} onScroll={follow} className="level-carousel">
      {levels.map((level, index) => (
        <button
          key={level.levelId}
          type="button"
          aria-pressed={index === shown}
          onClick={() => moveTo(index, prefersReducedMotion() ? 'instant' : 'smooth')}
          className="level-slide"
        >
          <VipMedal number={vipNumberOf(level) ?? 0} />
        </button>
      ))}
    </div>
  );
}
