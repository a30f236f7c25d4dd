import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * Calls `makeFit` after a drawing that may have made the text of `element` wider or narrower. Digits all
 * take the same room: a live price is measured when it gains one, not at each tick. `notFirst` is for
 * those who measure what has just appeared by themselves.
 */
export function useNewWidth<Part extends Element>(
  element: RefObject<Part | null>,
  makeFit: (element: Part) => void,
  { notFirst = false } = {},
) {
  const fitted = useRef<string>(null);
  useLayoutEffect(() => {
    if (!element.current) return;
    const shape = element.current.textContent.replace(/\d/g, '0');
    const last = fitted.current;
    fitted.current = shape;
    if (last === null ? !notFirst : shape !== last) makeFit(element.current);
  });
  // Whatever was covered meanwhile may have been fitted to no room at all.
  useLayoutEffect(
    () => () => {
      fitted.current = null;
    },
    [],
  );
}
