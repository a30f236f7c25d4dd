const PAUSE_MS = 100;
/**
 * Time in which a pressed button may still be disabled or removed, for example by a response of the
 * exchange.
 */
const PATIENCE_MS = 5_000;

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
  let watch: ReturnType<typeof setInterval> | undefined;

  const onClick = ({ target, detail }: MouseEvent) => {
    clearInterval(watch);
    // `detail` is 0 if the click comes from the keyboard.
    if (detail > 0 || !(target instanceof HTMLElement)) return;
    const holders = holdersOf(target);
    let until = Date.now() + PATIENCE_MS;
    let standIn: HTMLElement | undefined;
    watch = setInterval(() => {
      // While a request is in flight, a loading dialog has the focus. Start counting when it
      // closes.
      if (document.activeElement?.closest('dialog')) until = Date.now() + PATIENCE_MS;
      if (Date.now() > until) return clearInterval(watch);
      if (isLost()) {
        standIn = holders.find((holder) => canHaveFocus(holder) && !holder.closest('[inert]'));
        return standIn?.focus({ preventScroll: true });
      }
      if (!standIn) return;
      const isStillThere = document.activeElement === standIn;
      if (isStillThere && !canHaveFocus(target)) return;
      if (isStillThere) target.focus({ preventScroll: true });
      clearInterval(watch);
    }, PAUSE_MS);
  };

  document.addEventListener('click', onClick, { capture: true });
  return () => {
    clearInterval(watch);
    document.removeEventListener('click', onClick, { capture: true });
  };
}

/**
 * Returns the elements around this one that can have the focus, such as the scrolling part of the
 * page. The innermost comes first.
 */
function holdersOf(element: HTMLElement): HTMLElement[] {
  const holders: HTMLElement[] = [];
  for (let holder = element.parentElement; holder; holder = holder.parentElement) {
    if (holder.tabIndex >= 0 || holder.hasAttribute('tabindex')) holders.push(holder);
  }
  return holders;
}
