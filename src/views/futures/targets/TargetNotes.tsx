import type { ReactNode } from 'react';

/** Short notes below a target, joined into a single line that wraps if necessary. */
export const TargetNotes = ({ children }: { readonly children: ReactNode }) => (
  <div className="not-empty:mt-1 text-12 *:inline [&>*+*]:before:text-tertiary [&>*+*]:before:content-['_·_']">
    {children}
  </div>
);
