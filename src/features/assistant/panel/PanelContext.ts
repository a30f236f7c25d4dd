import { createContext, use } from 'react';

interface Panel {
  readonly close: () => void;
  /** Gives it all the height that there is. */
  readonly expand: () => void;
}

export const PanelContext = createContext<Panel>({
  close() {},
  expand() {},
});

/** The panel around a part of the assistant: it is closed before another tab of the app is shown. */
export const usePanel = () => use(PanelContext);
