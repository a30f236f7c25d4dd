/*
 * Draws a minus and a plus button in one frame. It holds no value: the parent keeps the number and
 * passes a callback for each direction, and a missing callback disables that button.
 */
import { Minus, Plus } from 'lucide-react';
import { useText } from '@/texts';
import { Icon } from '../Icon';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface StepperProps {
  /** Without it, at the lower end, there is nothing left to take away. */
  onMinus: (() => void) | undefined;
  /**
   * Undefined at an upper end, if there is one, which disables the plus button.
   */
  onPlus: (() => void) | undefined;
}

/**
 * Each button adds the rounding of its outer side with `rounded-s-lg` or `rounded-e-lg`, which
 * follow the text direction.
 */
const BUTTON = 'touch-target flex h-8 w-10 items-center justify-center disabled:text-hint';

export function Stepper({ onMinus, onPlus }: StepperProps) {
  const t = useText();
  return (
    <span className="inline-flex items-center rounded-lg border border-line bg-fill">
      <PressableSurface
        aria-label={t('kit_decrease')}
        disabled={!onMinus}
        onClick={onMinus}
        className={`rounded-s-lg ${BUTTON}`}
      >
        <Icon icon={Minus} size={18} />
      </PressableSurface>
      <span className="h-4 border-line-strong border-s" />
      <PressableSurface
        aria-label={t('kit_increase')}
        disabled={!onPlus}
        onClick={onPlus}
        className={`rounded-e-lg ${BUTTON}`}
      >
        <Icon icon={Plus} size={18} />
      </PressableSurface>
    </span>
  );
}
