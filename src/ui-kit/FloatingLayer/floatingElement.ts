import type { ReactNode } from 'react';
import { createStore } from 'zustand/vanilla';

interface FloatingElement {
  readonly element: ReactNode;
  /** Out of sight, but as it was when it comes back. */
  readonly hidden: boolean;
}

/** The one thing that floats over all pages and stays while they change. It places itself. */
export const floatingElement = createStore<FloatingElement>(() => ({
  element: null,
  hidden: false,
}));
