import { useEffect, useEffectEvent } from 'react';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { chooseChartEdition, useIsChartShown } from './chartEdition';
import './edition.css';
import { ChartCandlestick, PencilRuler } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { type ChartEdition, useChartEdition, useOffersWebChart } from './chartEdition';

/** When the names have found their places, when the cover may go, and when it must. */
const SWITCH = 776;
const COVERED = 1100;
const LONGEST = COVERED + 2000;
const FADE = 240;

interface EditionTransitionProps {
  readonly to: ChartEdition;
  readonly onDone: () => void;
}

/** Covers the page while one chart takes the place of the other. */
export function EditionTransition({ to, onDone }: EditionTransitionProps) {
  const [step, setStep] = useState<'covered' | 'switched' | 'fading'>('covered');
  const isShown = useIsChartShown();
  const finish = useEffectEvent(onDone);
  useBackHandler(true, () => {});
  useEffect(() => {
    const start = prefersReducedMotion() ? COVERED : 0;
    const timers = [
      setTimeout(() => chooseChartEdition(to), SWITCH - start),
      setTimeout(() => setStep('switched'), COVERED - start),
      setTimeout(() => setStep('fading'), LONGEST - start),
    ];
    return () => timers.forEach(clearTimeout);
  }, [to]);
  if (step === 'switched' && isShown) setStep('fading');
  useEffect(() => {
    if (step !== 'fading') return;
    const timer = setTimeout(() => finish(), prefersReducedMotion() ? 0 : FADE);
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
      <BrandMark size={32} />
      Tembix
      <span className="edition-names">
        <span>Basic</span>
        <span>Ultra</span>
      </span>
    </div>
  );
}

/** Leads from one edition of the chart to the other, where there are two. */
export function EditionSwitch() {
  const t = useText();
  const isBasic = useChartEdition() === 'basicEdition';
  const [next, setNext] = useState<ChartEdition | null>(null);
  if (!useOffersWebChart()) return null;
  return (
    <>
      <PressableSurface
        aria-label={t(isBasic ? 'market_basicEdition' : 'market_proEdition')}
        onClick={() => setNext(isBasic ? 'tradingView' : 'basicEdition')}
        className={`touch-target h-5 w-8 rounded-full p-0.5 transition-colors duration-260 ${isBasic ? 'bg-fill-strong' : 'bg-accent'}`}
      >
        <span
          className={`grid size-4 place-items-center rounded-full bg-page transition-transform duration-260 ease-out ${isBasic ? '' : 'translate-x-3 text-accent rtl:-translate-x-3'}`}
        >
          <Icon icon={isBasic ? ChartCandlestick : PencilRuler} size={10} />
        </span>
      </PressableSurface>
      {next && <EditionTransition to={next} onDone={() => setNext(null)} />}
    </>
  );
}
