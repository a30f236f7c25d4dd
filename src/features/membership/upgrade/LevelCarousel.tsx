import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type MembershipLevel, vipNumberOf } from '@/data/membership';
import { onward } from '@/ui-kit/theme/onward';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { VipMedal } from '@/views/membership';
import './levelCarousel.css';

interface LevelCarouselProps {
  readonly levels: readonly MembershipLevel[];
  readonly shown: number;
  readonly onShow: (index: number) => void;
}

/** The medals in a row, the one in the middle large; the neighbours look in at both sides. */
export function LevelCarousel({ levels, shown, onShow }: LevelCarouselProps) {
  const row = useRef<HTMLDivElement>(null);
  const slideWidth = () => (row.current?.firstElementChild as HTMLElement | null)?.offsetWidth || 1;

  /** How far each medal is from the middle decides how it looks. */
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
    row.current?.scrollTo({ left: index * slideWidth() * onward(), behavior });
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
