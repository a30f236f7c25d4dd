import type { ReactNode } from 'react';

/**
 * Shows several figures in the order in which their label names them: "take profit / stop loss".
 * Otherwise they would run from left to right even in right-to-left languages.
 */
export const InReadingOrder = ({ children }: { readonly children: ReactNode }) => (
  <span dir={document.dir}>{children}</span>
);
