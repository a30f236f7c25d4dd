import { type RefObject, useLayoutEffect, useRef } from 'react';

/** Focusing a text field would open the phone's keyboard again. */
const isTextField = (element: Element) =>
  element.matches('input, textarea, [contenteditable="true"]');

/**
 * Gives the focus to the page that comes to the top: to the whole page if it is new, otherwise to
 * the element that had it before.
 */
export function usePageFocus(page: RefObject<HTMLElement | null>, isOnTop: boolean) {
  const lastFocused = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const element = page.current;
    if (!isOnTop || !element) return;
    const last = lastFocused.current;
    const target = last && element.contains(last) && !isTextField(last) ? last : element;
    if (!element.contains(document.activeElement)) target.focus({ preventScroll: true });
    return () => {
      const focused = document.activeElement;
      lastFocused.current = focused instanceof HTMLElement ? focused : null;
    };
  }, [page, isOnTop]);
}
