import type { ReactNode } from 'react';

/** Wheels side by side, with one band through all of them that marks what is chosen. */
export const WheelFrame = ({ children }: { children: ReactNode }) => (
  <div className="wheel-frame">{children}</div>
);
