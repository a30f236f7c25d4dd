import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * Calls `makeFit` after a drawing that may have made the text of `element` wider or narrower. Digits all
 * take the same room: a live price is measured when it gains one, not at each tick.
 */
export function useNewWidth<Part extends Element>(
  element: RefObject<Part | null>,
  makeFit: (element: Part) => void,
) {
  const fitted = useRef('');
  useLayoutEffect(() => {
    if (!element.current) return;
    const shape = element.current.textContent.replace(/\d/g, '0');
    if (shape === fitted.current) return;
    fitted.current = shape;
    makeFit(element.current);
  });
  // Whatever was covered meanwhile may have been fitted to no room at all.
  useLayoutEffect(
    () => () => {
      fitted.current = '';
    },
    [],
  );
}
