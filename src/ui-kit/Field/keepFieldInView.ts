import { scrollToMiddle } from '../scrolling/verticalScroller';

const isTextField = (element: Element | null): element is HTMLElement =>
  element?.matches('input, textarea') ?? false;

/**
 * When the window changes under a field that is being filled, because the keyboard opens or the
 * phone is turned, the field moves to the middle of what is left.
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
