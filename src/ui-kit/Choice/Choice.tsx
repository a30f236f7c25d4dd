import type { ComponentProps } from 'react';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface ChoiceProps extends ComponentProps<typeof PressableSurface> {
  chosen: boolean;
}

/** One of several to choose from. What is chosen looks the same everywhere; the shape is the owner's. */
export const Choice = ({ chosen, className = '', ...button }: ChoiceProps) => (
  <PressableSurface aria-pressed={chosen} {...button} className={`choice ${className}`} />
);
