import type { ReactNode } from 'react';

interface PatternPadLayoutProps {
  readonly children: ReactNode;
  readonly pad: ReactNode;
}

/**
 * Displays the pattern pad below the text, or beside it in landscape. Everything has to fit on the
 * screen, as users can't scroll by dragging on the pad.
 */
export const PatternPadLayout = ({ children, pad }: PatternPadLayoutProps) => (
  <div className="flex min-h-full flex-col items-center justify-evenly gap-5 py-4 text-center landscape:flex-row">
    <div className="space-y-4">{children}</div>
    <div className="w-full landscape:w-[70dvh]">{pad}</div>
  </div>
);
