import type { ReactNode } from 'react';

/**
 * For several figures behind a label that names each: "take profit / stop loss". By themselves they
 * would stand from left to right, also where the label is read from the right.
 */
export const InOrderOfLabel = ({ children }: { readonly children: ReactNode }) => (
  <span dir={document.dir}>{children}</span>
);
