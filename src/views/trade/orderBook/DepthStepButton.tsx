import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { type Listed, useSymbol } from '@/data/markets';
import { localizeDecimalPoint } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

export interface DepthStep {
  /** Empty while the symbol isn't known. */
  readonly step: string;
  readonly steps: readonly string[];
  readonly choose: (step: string) => void;
}

/** By which price step the order book of a symbol is merged: the finest until another is chosen. */
export function useDepthStep({ market, symbol }: Listed): DepthStep {
  const steps = useSymbol(market, symbol)?.depthSteps ?? [];
  const [chosen, setChosen] = useState({ symbol, place: 0 });
  // Another symbol has steps of its own, and begins anew whenever it comes.
  if (chosen.symbol !== symbol) setChosen({ symbol, place: 0 });
  return {
    step: steps[chosen.symbol === symbol ? chosen.place : 0] ?? steps[0] ?? '',
    steps,
    choose: (step) => setChosen({ symbol, place: steps.indexOf(step) }),
  };
}

/** Merges the prices of an order book into coarser ones, or parts them again. */
export function DepthStepButton({ step, steps, choose }: DepthStep) {
  const t = useText();
  const change = async () => {
    const chosen = await chooseOption({
      title: t('trade_orderBookDepth'),
      options: steps.map(localizeDecimalPoint),
      selected: steps.indexOf(step),
    });
    const next = chosen === undefined ? undefined : steps[chosen];
    if (next) choose(next);
  };
  return (
    <PressableSurface
      aria-label={`${t('trade_orderBookDepth')} ${localizeDecimalPoint(step)}`}
      aria-haspopup="dialog"
      onClick={change}
      className="touch-target flex h-6 min-w-16 flex-1 items-center justify-between gap-0.5 rounded border border-line-strong px-1.5 text-11 tabular-nums"
    >
      <ShrinkText>{localizeDecimalPoint(step)}</ShrinkText>
      <Icon icon={ChevronDown} size={12} className="shrink-0 text-tertiary" />
    </PressableSurface>
  );
}
