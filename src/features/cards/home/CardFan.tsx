import { useRef } from 'react';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { CardFace } from '../CardFace';
import './cardFan.css';

/**
 * Cards behind the front one, from bottom to top. `delay` is the share of the folding time before a
 * card starts to fold.
 */
const BACK_CARDS = [
  { width: 322 / 534, angle: 22.5, opacity: 0.3, delay: 0 },
  { width: 428 / 534, angle: 180 / 14, opacity: 0.6, delay: 0.4 },
  { width: 428 / 534, angle: -180 / 14, opacity: 0.6, delay: 0.3 },
  { width: 322 / 534, angle: -22.5, opacity: 0.3, delay: 0 },
];

const DURATION_MS = 400;

/** Card with others fanned out behind it. On tap, they fold in and out again. */
export function CardFan() {
  const t = useText();
  const fan = useRef<HTMLDivElement>(null);
  const fold = () => {
    for (const [index, { delay }] of BACK_CARDS.entries()) {
      const back = fan.current?.children[index];
      if (!back || back.getAnimations().length > 0) continue;
      back.animate(
        [
          { offset: delay / 2, easing: 'cubic-bezier(0.42, 0, 1, 1)' },
          { rotate: '0deg', opacity: 0, offset: 0.5, easing: 'cubic-bezier(0, 0, 0.58, 1)' },
          { offset: 1 - delay / 2 },
        ],
        { duration: 2 * DURATION_MS },
      );
    }
  };
  return (
    <div ref={fan} className="card-fan">
      {BACK_CARDS.map(({ width, angle, opacity }) => (
        <span
          key={angle}
          className={`card-fan-back ${angle > 0 ? 'top-0 origin-top-right' : 'bottom-0 origin-bottom-right'}`}
          style={{ width: `${width * 100}%`, rotate: `${angle}deg`, opacity }}
        />
      ))}
      <PressableSurface aria-label={t('assets_cardTitle')} onClick={fold} className="block w-full">
        <CardFace isPersonal organization="Visa" />
      </PressableSurface>
    </div>
  );
}
