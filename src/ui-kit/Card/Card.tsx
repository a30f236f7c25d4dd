import type { ReactNode } from 'react';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface CardProps {
  children: ReactNode;
  /** Makes the whole card a button, so the card must not contain other buttons. */
  onClick?: (() => void) | undefined;
  /**
   * Whether the card grows while it is pressed, instead of changing its colour. For cards in a grid
   * or a row.
   */
  lift?: boolean;
  /** For margins and padding. Replaces the default padding. */
  className?: string;
}

export function Card({ children, onClick, lift = false, className = 'p-4' }: CardProps) {
  const classes = `block w-full rounded-xl bg-surface ${className}`;
  if (!onClick) return <div className={classes}>{children}</div>;
  return (
    <PressableSurface lift={lift} onClick={onClick} className={`text-start ${classes}`}>
      {children}
    </PressableSurface>
  );
}
