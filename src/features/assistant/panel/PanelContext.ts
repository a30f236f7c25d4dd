import { createContext, use } from 'react';

interface Panel {
  /** For after an answer: whoever has closed it is at something else. */
  readonly isOpen: () => boolean;
  readonly close: () => void;
  /** Gives it all the height that there is. */
  readonly expand: () => void;
}

export const PanelContext = createContext<Panel>({
  isOpen: () => true,
  close() {},
  expand() {},
});

/** The panel around a part of the assistant: it is closed before another tab of the app is shown. */
export const usePanel = () => use(PanelContext);
