import type { ComponentProps } from 'react';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface ChoiceButtonProps extends ComponentProps<typeof PressableSurface> {
  selected: boolean;
}

/**
 * Button for one of several options. The chosen one looks the same everywhere; the caller sets the
 * shape.
 */
export const ChoiceButton = ({ selected, className = '', ...button }: ChoiceButtonProps) => (
  <PressableSurface aria-pressed={selected} {...button} className={`choice ${className}`} />
);
