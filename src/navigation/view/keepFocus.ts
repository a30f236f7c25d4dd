const PAUSE_MS = 100;
/** As long as an answer of the exchange may take that changes the place where a button was. */
const PATIENCE_MS = 5_000;

const isLost = () => document.activeElement === null || document.activeElement === document.body;
const canHaveFocus = (element: Element) =>
  element.getClientRects().length > 0 && !element.matches(':disabled');

/**
 * For those who go by keyboard: a button that is switched off or goes when it is pressed takes the focus
 * with it, and the next key would begin at the top of the app. What holds the button has it meanwhile.
 * Answers how to stop.
 */
export function keepFocus(): () => void {
  let watch: ReturnType<typeof setInterval> | undefined;

  const onClick = ({ target, detail }: MouseEvent) => {
    clearInterval(watch);
    // A finger's click counts its taps.
    if (detail > 0 || !(target instanceof HTMLElement)) return;
    const holders = holdersOf(target);
    let until = Date.now() + PATIENCE_MS;
    let standIn: HTMLElement | undefined;
    watch = setInterval(() => {
      // What is sent holds the page, and the focus, until its answer is there.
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

/** From the inside out: what can have the focus itself, such as the scrolling part of a page. */
function holdersOf(element: HTMLElement): HTMLElement[] {
  const holders: HTMLElement[] = [];
  for (let holder = element.parentElement; holder; holder = holder.parentElement) {
    if (holder.tabIndex >= 0 || holder.hasAttribute('tabindex')) holders.push(holder);
  }
  return holders;
}
