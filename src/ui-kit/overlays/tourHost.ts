import type { ComponentType } from 'react';
import { createStore } from 'zustand/vanilla';

/**
 * Component that shows tours above all pages. Null until the first tour step is mounted, so that
 * the first screen loads without the script for tours.
 */
export const tourHost = createStore<{ readonly TourHost: ComponentType | null }>(() => ({
  TourHost: null,
}));
