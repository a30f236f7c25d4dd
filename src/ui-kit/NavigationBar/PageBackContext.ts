import { createContext } from 'react';

/** Leaves the page, as the back gesture does. Null if there is no page to go back to. */
export const PageBackContext = createContext<(() => void) | null>(null);
