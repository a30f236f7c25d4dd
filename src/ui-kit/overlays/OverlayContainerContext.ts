import { createContext, use } from 'react';

/**
 * Element into which the overlays of a page are rendered. Null until the page is mounted; undefined
 * outside the pages, where the UI library's default is right.
 */
export const OverlayContainerContext = createContext<HTMLElement | null | undefined>(undefined);

/**
 * Returns the `container` for the portal of a sheet, dialog or menu, so that it moves with its page
 * and is covered with it.
 */
export const useOverlayContainer = () => use(OverlayContainerContext);
