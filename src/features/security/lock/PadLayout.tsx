import type { ReactNode } from 'react';

interface PadLayoutProps {
  readonly children: ReactNode;
  readonly pad: ReactNode;
}

/** The pad below the words, or beside them on a phone that lies on its side: it can't be scrolled. */
export const PadLayout = ({ children, pad }: PadLayoutProps) => (
  <div className="flex min-h-full flex-col items-center justify-evenly gap-5 py-4 text-center landscape:flex-row">
    <div className="space-y-4">{children}</div>
    <div className="w-full landscape:w-[70dvh]">{pad}</div>
  </div>
);
