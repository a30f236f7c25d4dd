import { createContext } from 'react';

export interface SideDock {
  /**
   * Edge of the screen where the app's navigation is docked. `none` except on a phone in landscape
   * mode.
   */
  readonly side: 'none' | 'left' | 'right';
  /** Areas that no view may cover, such as the hinge of a foldable phone, in window pixels. */
  readonly obstacles: readonly DOMRectReadOnly[];
}

export const SideDockContext = createContext<SideDock>({ side: 'none', obstacles: [] });
