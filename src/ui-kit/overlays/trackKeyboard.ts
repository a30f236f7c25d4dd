/**
 * `ref` callback that keeps the element's `--keyboard-inset` up to date: the height of the screen
 * that the keyboard covers.
 */
export function trackKeyboard(element: HTMLElement | null) {
  const view = window.visualViewport;
  if (!element || !view) return;
  const measure = () => {
    const covered = view.scale === 1 ? innerHeight - view.height - view.offsetTop : 0;
    element.style.setProperty('--keyboard-inset', `${Math.max(0, covered)}px`);
  };
  measure();
  view.addEventListener('resize', measure);
  view.addEventListener('scroll', measure);
  return () => {
    view.removeEventListener('resize', measure);
    view.removeEventListener('scroll', measure);
  };
}
