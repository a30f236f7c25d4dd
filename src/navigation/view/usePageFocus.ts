import { type RefObject, useLayoutEffect, useRef } from 'react';

/** A text field would open the keyboard again. */
const isTextField = (element: Element) =>
  element.matches('input, textarea, [contenteditable="true"]');

/** A page that comes to the top has the focus: a new one as a whole, a known one where it was left. */
export function usePageFocus(page: RefObject<HTMLElement | null>, isOnTop: boolean) {
  const left = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const element = page.current;
    if (!isOnTop || !element) return;
    const last = left.current;
    const target = last && element.contains(last) && !isTextField(last) ? last : element;
    if (!element.contains(document.activeElement)) target.focus({ preventScroll: true });
    return () => {
      const focused = document.activeElement;
      left.current = focused instanceof HTMLElement ? focused : null;
    };
  }, [page, isOnTop]);
}
