/**
 * Returns the reading direction as a sign for horizontal distances: 1 for left-to-right, -1 for
 * right-to-left languages.
 */
export const readingDirectionSign = () => (document.dir === 'rtl' ? -1 : 1);
