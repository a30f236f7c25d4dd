/*
 * Runs a timed sequence behind a full cover: it writes the new edition, waits until the chosen
 * chart reports that it is visible, fades out and calls `onDone`. The wait has an upper limit, so
 * a chart that never reports can't keep the page covered.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { type ChartEdition, setChartEdition, useIsChartVisible } from './chartEdition';
import './edition.css';

/**
 * Times since the start: when the charts are switched, and when the cover is removed at the
 * earliest and at the latest.
 */
const SWITCH_MS = 776;
const MIN_COVERED_MS = 1100;
/**
 * 3100 ms after the start the cover fades even if the chart hasn't reported.
 */
const MAX_COVERED_MS = MIN_COVERED_MS + 2000;
const FADE_MS = 240;

interface EditionTransitionProps {
  readonly to: ChartEdition;
  readonly onDone: () => void;
}

/** Covers the page with an animation while one chart replaces the other. */
export function EditionTransition({ to, onDone }: EditionTransitionProps) {
  const [step, setStep] = useState<'covered' | 'awaitingChart' | 'fading'>('covered');
  const isChartVisible = useIsChartVisible();
  // Lets the fade timer call the latest `onDone` without depending on it. Callers may pass a new
  // function on each render, which would otherwise restart the timer.
  const finish = useEffectEvent(onDone);
  // The back button has no effect until the animation ends.
  const ignoreBack = () => {};
  useBackHandler(true, ignoreBack);
  useEffect(() => {
    // With reduced motion, all times move 1100 ms earlier: the switch falls at -324, which runs at
    // once like 0, the wait for the chart begins at 0, and the limit is 2000.
    const skippedMs = prefersReducedMotion() ? MIN_COVERED_MS : 0;
    const timers = [
      setTimeout(() => setChartEdition(to), SWITCH_MS - skippedMs),
      setTimeout(() => setStep('awaitingChart'), MIN_COVERED_MS - skippedMs),
      setTimeout(() => setStep('fading'), MAX_COVERED_MS - skippedMs),
    ];
    return () => timers.forEach(clearTimeout);
  }, [to]);
  // Set during rendering, so the fade begins without another effect. The condition is false once
  // the step is "fading", so this can't loop.
  if (step === 'awaitingChart' && isChartVisible) setStep('fading');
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
