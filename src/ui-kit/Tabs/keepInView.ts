import { prefersReducedMotion } from '../theme/prefersReducedMotion';

/** So much of the neighbour shows that one sees there are more. */
const MARGIN = 20;

/** Scrolls a tab bar, and nothing else, until the tab is in view with some room beside it. */
export function keepInView(bar: Element, tab: Element) {
  const box = bar.getBoundingClientRect();
  const { left, right } = tab.getBoundingClientRect();
  const before = left - MARGIN - box.left;
  const after = right + MARGIN - box.right;
  const distance = before < 0 ? before : Math.max(after, 0);
  if (distance === 0) return;
  bar.scrollBy({ left: distance, behavior: prefersReducedMotion() ? 'instant' : 'smooth' });
}
