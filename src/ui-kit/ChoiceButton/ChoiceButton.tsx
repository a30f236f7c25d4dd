import type { ComponentProps } from 'react';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface ChoiceButtonProps extends ComponentProps<typeof PressableSurface> {
  chosen: boolean;
}

/**
 * Button for one of several options. The chosen one looks the same everywhere; the caller sets the
 * shape.
 */
export const ChoiceButton = ({ chosen, className = '', ...button }: ChoiceButtonProps) => (
  <PressableSurface aria-pressed={chosen} {...button} className={`choice ${className}`} />
);
