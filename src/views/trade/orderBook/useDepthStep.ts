import { useState } from 'react';
import { type Listed, useSymbol } from '@/data/markets';

export interface DepthStep {
  /** Empty while the symbol isn't known. */
  readonly step: string;
  readonly steps: readonly string[];
  readonly choose: (step: string) => void;
}

/** By which price step the order book of a symbol is merged: the finest until another is chosen. */
export function useDepthStep({ market, symbol }: Listed): DepthStep {
  const steps = useSymbol(market, symbol)?.depthSteps ?? [];
  const [chosen, setChosen] = useState({ symbol, step: '' });
  const isValid = chosen.symbol === symbol && steps.includes(chosen.step);
  return {
    step: isValid ? chosen.step : (steps[0] ?? ''),
    steps,
    choose: (step) => setChosen({ symbol, step }),
  };
}
