import type { ReactNode } from 'react';

/** What is so just now, below its target: short notes that run on like one sentence, and wrap where they must. */
export const TargetNotes = ({ children }: { readonly children: ReactNode }) => (
  <div className="not-empty:mt-1 text-12 *:inline [&>*+*]:before:text-tertiary [&>*+*]:before:content-['_·_']">
    {children}
  </div>
);
