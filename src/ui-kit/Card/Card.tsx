import type { ReactNode } from 'react';
import { PressableSurface } from '../PressableSurface/PressableSurface';

interface CardProps {
  children: ReactNode;
  /** The whole card is tapped; it then holds no buttons of its own. */
  onClick?: (() => void) | undefined;
  /** It comes towards the finger, for cards in a grid or a strip. */
  lift?: boolean;
  /** For its place and its inner space. */
  className?: string;
}

export function Card({ children, onClick, lift = false, className = 'p-4' }: CardProps) {
  const look = `block w-full rounded-xl bg-surface ${className}`;
  if (!onClick) return <div className={look}>{children}</div>;
  return (
    <PressableSurface lift={lift} onClick={onClick} className={`text-start ${look}`}>
      {children}
    </PressableSurface>
  );
}
