/*
 * Shows a pill button whose knob and icon follow the edition in use. A press doesn't write the
 * setting: it stores the target in `next`, which mounts `EditionTransition`. That component
 * changes the edition behind its cover and then calls `onDone`, which clears `next` and removes
 * it.
 */
import { ChartCandlestick, PencilRuler } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { type ChartEdition, useChartEdition, useOffersProChart } from './chartEdition';
import { EditionTransition } from './EditionTransition';

/** Switches between basic and pro chart. Renders nothing if there is no pro chart. */
export function EditionSwitch() {
  const t = useText();
  const isBasic = useChartEdition() === 'basicEdition';
  // Null while no transition runs. The target is kept here and not derived from `isBasic`, because
  // `isBasic` flips halfway through the animation and would turn the target round.
  const [next, setNext] = useState<ChartEdition | null>(null);
  if (!useOffersProChart()) return null;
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
