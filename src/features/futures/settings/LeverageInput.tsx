/*
 * Combines a stepper and a slider that edit the same leverage, sharing value, limits and callback
 * and coloured by side.
 */
import type { Side } from '@/lib/futures';
import { LeverageStepper } from '@/ui-kit/LeverageStepper/LeverageStepper';
import { PercentStepSlider } from '@/ui-kit/PercentStepSlider/PercentStepSlider';

const COLOURS = {
  long: { slider: 'rise', className: 'text-rise' },
  short: { slider: 'fall', className: 'text-fall' },
} as const;

/**
 * Places marks at fifths of the maximum, never below the minimum. A maximum of 125 gives 25, 50,
 * 75, 100 and 125. With 3, rounding gives 1, 1, 2, 2 and 3, and the set drops the repeats.
 */
const sliderMarks = (min: number, max: number) => [
  ...new Set([1, 2, 3, 4, 5].map((part) => Math.max(min, Math.round((part * max) / 5)))),
];

interface LeverageInputProps {
  readonly label: string;
  readonly value: number;
  readonly onChange: (leverage: number) => void;
  readonly min: number;
  readonly max: number;
  /** Determines the colour. */
  readonly side: Side;
}

export function LeverageInput({ side, ...input }: LeverageInputProps) {
  const { slider, className } = COLOURS[side];
  const { min, max } = input;
  return (
    <div className="space-y-3 pb-3">
      <LeverageStepper {...input} className={className} />
      <PercentStepSlider
        {...input}
        marks={sliderMarks(min, max)}
        unit="X"
        markLabels
        colour={slider}
      />
    </div>
  );
}
