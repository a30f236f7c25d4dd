import type { ComponentType } from 'react';
import { createStore } from 'zustand/vanilla';

/** What shows tours, above all pages: the first screen has none, and does without it. */
export const lateHost = createStore<{ readonly TourHost: ComponentType | null }>(() => ({
  TourHost: null,
}));
