import type { ReactNode } from 'react';

/**
 * Last element in a sheet's content, for a button that depends on the fields above it. It stays
 * visible while the content scrolls.
 */
export const SheetFooter = ({ children }: { children: ReactNode }) => (
  <div className="page-foot sticky bottom-[calc(-1*max(24px,var(--inset-bottom)))] z-10 -mx-4 mb-[calc(-1*max(24px,var(--inset-bottom)))] bg-surface px-4 pt-2 pb-[max(16px,var(--inset-bottom))]">
    {children}
  </div>
);
