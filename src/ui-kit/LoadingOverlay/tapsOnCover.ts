import { getTopBlocks, type PageBlock } from './pageBlocks';

type Tap = Pick<MouseEvent, 'clientX' | 'clientY'>;

function isOn(button: Element, { clientX, clientY }: Tap): boolean {
  const { left, right, top, bottom } = button.getBoundingClientRect();
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** Passes a tap on the overlay to the button below it, if that waits for further taps. */
export function forwardTap(tap: Tap) {
  const waitsForTap = ({ button, pausesUntil }: PageBlock) =>
    button && Date.now() < pausesUntil && isOn(button, tap);
  getTopBlocks().find(waitsForTap)?.button?.click();
}

/**
 * Returns the arrow, cross or tab below the tap that leaves the page. Not every phone has a back
 * gesture.
 */
export const leaveButtonAt = (tap: Tap): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>('[data-way-out]')].findLast(
    (button) => isOn(button, tap) && !button.closest('[aria-hidden=true], [inert]'),
  );
