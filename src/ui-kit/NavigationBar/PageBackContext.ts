import { createContext } from 'react';

/** Leaves the page as the back gesture does; null on a page that has none below it. */
export const PageBackContext = createContext<(() => void) | null>(null);
