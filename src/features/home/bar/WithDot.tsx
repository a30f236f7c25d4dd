import type { ReactNode } from 'react';

interface WithDotProps {
  readonly isShown: boolean;
  readonly children: ReactNode;
}

/** A button with the mark that something new is behind it. */
export const WithDot = ({ isShown, children }: WithDotProps) => (
  <span className="relative">
    {children}
    {isShown && (
      <span className="pointer-events-none absolute end-0 top-0 size-2 rounded-full border-2 border-page bg-fall" />
    )}
  </span>
);
