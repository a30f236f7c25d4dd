import type { ReactNode } from 'react';

interface UnreadBadgeProps {
  readonly isVisible: boolean;
  readonly children: ReactNode;
}

/** Adds a dot to a button, for example for unread messages. */
export const UnreadBadge = ({ isVisible, children }: UnreadBadgeProps) => (
  <span className="relative">
    {children}
    {isVisible && (
      <span className="pointer-events-none absolute end-0 top-0 size-2 rounded-full border-2 border-page bg-fall" />
    )}
  </span>
);
