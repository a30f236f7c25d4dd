import type { ReactNode } from 'react';

interface WithDotProps {
  readonly isShown: boolean;
  readonly children: ReactNode;
}

/** Adds a dot to a button, for example for unread messages. */
export const UnreadBadge = ({ isShown, children }: WithDotProps) => (
  <span className="relative">
    {children}
    {isShown && (
      <span className="pointer-events-none absolute end-0 top-0 size-2 rounded-full border-2 border-page bg-fall" />
    )}
  </span>
);
