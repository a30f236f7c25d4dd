import { createContext, use } from 'react';

/** Null while the page isn't drawn yet; undefined where the library's own choice is right. */
export const OverlayPlaceContext = createContext<HTMLElement | null | undefined>(undefined);

/** The `container` for the portal of a sheet, dialog or menu: it moves, and is covered, with its page. */
export const useOverlayPlace = () => use(OverlayPlaceContext);
