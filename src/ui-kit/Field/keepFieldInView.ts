import { scrollToMiddle } from '../scrolling/findVerticalScroller';

const isTextField = (element: Element | null): element is HTMLElement =>
  element?.matches('input, textarea') ?? false;

/**
 * Keeps the focused field visible when the keyboard opens or the phone is rotated: whenever the
 * window is resized, the field scrolls to the middle.
 */
export function keepFieldInView() {
  window.addEventListener('resize', () => {
    const field = document.activeElement;
    if (!isTextField(field)) return;
    requestAnimationFrame(() => {
      if (document.activeElement === field) scrollToMiddle(field);
    });
  });
}
