import type { ReactNode } from 'react';

/** A form that scrolls above its footer. */
export const FormFrame = ({ children, footer }: { children: ReactNode; footer: ReactNode }) => (
  <div className="flex h-full flex-col">
    <div className="page-scroller flex min-h-0 flex-1 flex-col gap-4 *:shrink-0 overflow-y-auto overscroll-contain px-4 py-3">
      {children}
    </div>
    {footer}
  </div>
);
