import { createContext, use } from 'react';

interface Panel {
  readonly close: () => void;
  /** Raises the panel to its full height. */
  readonly expand: () => void;
}

export const PanelContext = createContext<Panel>({
  close() {},
  expand() {},
});

/**
 * Returns the panel that contains the calling component. Close it before opening another tab page,
 * which it would cover.
 */
export const usePanel = () => use(PanelContext);
