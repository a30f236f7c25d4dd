import { type Hold, holdsOnTop } from './holds';

type Tap = Pick<MouseEvent, 'clientX' | 'clientY'>;

function isOn(button: Element, { clientX, clientY }: Tap): boolean {
  const { left, right, top, bottom } = button.getBoundingClientRect();
  return clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
}

/** A tap on the cover may be meant for a button that waits for more of them. */
export function passTapOn(tap: Tap) {
  const isMeant = ({ button, pausesUntil }: Hold) =>
    button && Date.now() < pausesUntil && isOn(button, tap);
  holdsOnTop().find(isMeant)?.button?.click();
}

/** The arrow, cross or tab that lies there: not every phone has a gesture for going back. */
export const wayOutAt = (tap: Tap): HTMLElement | undefined =>
  [...document.querySelectorAll<HTMLElement>('[data-way-out]')].findLast(
    (button) => isOn(button, tap) && !button.closest('[aria-hidden=true], [inert]'),
  );
