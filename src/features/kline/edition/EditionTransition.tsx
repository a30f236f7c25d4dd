import { useEffect, useEffectEvent, useState } from 'react';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { type ChartEdition, setChartEdition, useIsChartShown } from './chartEdition';
import './edition.css';

/**
 * Times since the start: when the charts are switched, and when the cover is removed at the
 * earliest and at the latest.
 */
const SWITCH_MS = 776;
const COVERED_MS = 1100;
const LONGEST = COVERED_MS + 2000;
const FADE_MS = 240;

interface EditionTransitionProps {
  readonly to: ChartEdition;
  readonly onDone: () => void;
}

/** Covers the page with an animation while one chart replaces the other. */
export function EditionTransition({ to, onDone }: EditionTransitionProps) {
  const [step, setStep] = useState<'covered' | 'switched' | 'fading'>('covered');
  const isShown = useIsChartShown();
  const finish = useEffectEvent(onDone);
  useBackHandler(true, () => {});
  useEffect(() => {
    const start = prefersReducedMotion() ? COVERED_MS : 0;
    const timers = [
      setTimeout(() => setChartEdition(to), SWITCH_MS - start),
      setTimeout(() => setStep('switched'), COVERED_MS - start),
      setTimeout(() => setStep('fading'), LONGEST - start),
    ];
    return () => timers.forEach(clearTimeout);
  }, [to]);
  if (step === 'switched' && isShown) setStep('fading');
  useEffect(() => {
    if (step !== 'fading') return;
    const timer = setTimeout(() => finish(), prefersReducedMotion() ? 0 : FADE_MS);
    return () => clearTimeout(timer);
  }, [step]);
  return (
    <div
      aria-hidden
      dir="ltr"
      data-to={to}
      data-fading={step === 'fading' || undefined}
      className="edition-cover"
    >
      <div className="edition-scene">
        <span className="edition-glow" />
        <span className="edition-grid" />
        <span className="edition-brand">
          <BrandMark />
          Tembix
        </span>
        <span className="edition-names">
          {['Basic', 'Ultra'].map((name) => (
            <span key={name}>
              <b>{name[0]}</b>
              <i>{name.slice(1)}</i>
            </span>
          ))}
        </span>
      </div>
    </div>
  );
}
