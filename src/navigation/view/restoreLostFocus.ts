const CHECK_INTERVAL_MS = 100;
/**
 * Time in which a pressed button may still be disabled or removed, for example by a response of the
 * exchange.
 */
const WATCH_DURATION_MS = 5_000;

const isLost = () => document.activeElement === null || document.activeElement === document.body;
const canHaveFocus = (element: Element) =>
  element.getClientRects().length > 0 && !element.matches(':disabled');

/**
 * For keyboard users. If a pressed button is disabled or removed, it loses the focus, and the next
 * key press would start at the top of the app. Therefore, this moves the focus to the element
 * around the button, and back to the button if it is enabled again. Returns the function that stops
 * this.
 */
export function restoreLostFocus(): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;

  const onClick = ({ target, detail }: MouseEvent) => {
    clearInterval(timer);
    // `detail` is 0 if the click comes from the keyboard.
    if (detail > 0 || !(target instanceof HTMLElement)) return;
    const ancestors = focusableAncestorsOf(target);
    let until = Date.now() + WATCH_DURATION_MS;
    let substitute: HTMLElement | undefined;
    timer = setInterval(() => {
      // While a request is in flight, a loading dialog has the focus. Start counting when it
      // closes.
      if (document.activeElement?.closest('dialog')) until = Date.now() + WATCH_DURATION_MS;
      if (Date.now() > until) return clearInterval(timer);
      if (isLost()) {
        substitute = ancestors.find(
          (ancestor) => canHaveFocus(ancestor) && !ancestor.closest('[inert]'),
        );
        return substitute?.focus({ preventScroll: true });
      }
      if (!substitute) return;
      const isSubstituteFocused = document.activeElement === substitute;
      if (isSubstituteFocused && !canHaveFocus(target)) return;
      if (isSubstituteFocused) target.focus({ preventScroll: true });
      clearInterval(timer);
    }, CHECK_INTERVAL_MS);
  };

  document.addEventListener('click', onClick, { capture: true });
  return () => {
    clearInterval(timer);
    document.removeEventListener('click', onClick, { capture: true });
  };
}

/**
 * Returns the elements around this one that can have the focus, such as the scrolling part of the
 * page. The innermost comes first.
 */
function focusableAncestorsOf(element: HTMLElement): HTMLElement[] {
  const ancestors: HTMLElement[] = [];
  for (let ancestor = element.parentElement; ancestor; ancestor = ancestor.parentElement) {
    if (ancestor.tabIndex >= 0 || ancestor.hasAttribute('tabindex')) ancestors.push(ancestor);
  }
  return ancestors;
}
