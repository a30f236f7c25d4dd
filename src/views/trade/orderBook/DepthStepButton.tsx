import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import { type SymbolRef, useSymbol } from '@/data/markets';
import { localizeDecimalPoint } from '@/lib/numbers';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

export interface DepthStep {
  /** Empty until the symbol is loaded. */
  readonly step: string;
  readonly steps: readonly string[];
  readonly choose: (step: string) => void;
}

/**
 * Returns the price step to which a symbol's order book is merged: the finest one until the user
 * chooses another.
 */
export function useDepthStep({ market, symbol }: SymbolRef): DepthStep {
  const steps = useSymbol(market, symbol)?.depthSteps ?? [];
  const [selected, setSelected] = useState({ symbol, index: 0 });
  // Every symbol has its own steps, so start with the finest one again whenever the symbol changes.
  if (selected.symbol !== symbol) setSelected({ symbol, index: 0 });
  return {
    step: steps[selected.symbol === symbol ? selected.index : 0] ?? steps[0] ?? '',
    steps,
    choose: (step) => setSelected({ symbol, index: steps.indexOf(step) }),
  };
}

/** Button to choose the price step of an order book. */
export function DepthStepButton({ step, steps, choose }: DepthStep) {
  const t = useText();
  const change = async () => {
    const selectedIndex = await chooseOption({
      title: t('trade_orderBookDepth'),
      options: steps.map(localizeDecimalPoint),
      selected: steps.indexOf(step),
    });
    const selectedStep = selectedIndex === undefined ? undefined : steps[selectedIndex];
    if (selectedStep) choose(selectedStep);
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
