import { getTopBlocks, type PageBlock } from './pageBlocks';

type Tap = Pick<MouseEvent, 'clientX' | 'clientY'>;

function isOn(button: Element, { clientX, clientY }: Tap): boolean {
  const { left, right, top, bottom } = button.getBoundingClientRect();
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** Passes a tap on the overlay to the button below it, if that button waits for further taps. */
export function forwardTap(tap: Tap) {
  const waitsForTap = ({ button, waitsForTapsUntil }: PageBlock) =>
    button && Date.now() < waitsForTapsUntil && isOn(button, tap);
  getTopBlocks().find(waitsForTap)?.button?.click();
}

/**
 * Returns the button at the position of the tap if it leaves the page, such as a back arrow. Needed
 * because not every phone has a back gesture.
 */
export const leaveButtonAt = (tap: Tap): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>('[data-leave-button]')].findLast(
    (button) => isOn(button, tap) && !button.closest('[aria-hidden=true], [inert]'),
  );
