import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * Calls `makeFit` after each render that may have changed the width of the element's text. All
 * digits have the same width, so a live price is measured only when its number of digits changes.
 * `skipsFirst` skips the first call, for callers that measure new elements themselves.
 */
export function useTextWidthChange<Part extends Element>(
  element: RefObject<Part | null>,
  makeFit: (element: Part) => void,
  { skipsFirst = false } = {},
) {
  const measuredShape = useRef<string>(null);
  useLayoutEffect(() => {
    if (!element.current) return;
    const shape = element.current.textContent.replace(/\d/g, '0');
    const previousShape = measuredShape.current;
    measuredShape.current = shape;
    if (previousShape === null ? !skipsFirst : shape !== previousShape) makeFit(element.current);
  });
  // An element on a covered page may have been measured without any width, so measure it again when
  // the page is shown.
  useLayoutEffect(
    () => () => {
      measuredShape.current = null;
    },
    [],
  );
}
