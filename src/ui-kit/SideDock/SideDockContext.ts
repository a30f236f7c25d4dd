import { createContext } from 'react';

export interface SideDock {
  /** The edge at which the app's navigation stands as a rail; none on an upright phone. */
  readonly side: 'none' | 'left' | 'right';
  /** What a view must not lie on, such as the hinge of a folding phone, in window pixels. */
  readonly obstacles: readonly DOMRectReadOnly[];
}

export const SideDockContext = createContext<SideDock>({ side: 'none', obstacles: [] });
