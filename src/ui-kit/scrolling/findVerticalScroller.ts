/** Returns the element itself or its nearest ancestor that scrolls vertically. */
export function findVerticalScroller(element: Element | null): HTMLElement | null {
  for (let at = element; at instanceof HTMLElement; at = at.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(at).overflowY)) return at;
  }
  return null;
}

/**
 * `ref` callback for the selected row of a long list: scrolls the list so that the row is in the
 * middle.
 */
export function scrollToMiddle(row: HTMLElement | null) {
  const list = findVerticalScroller(row);
  if (!row || !list) return;
  const [place, view] = [row.getBoundingClientRect(), list.getBoundingClientRect()];
  list.scrollTop += place.top + place.height / 2 - (view.top + view.height / 2);
}
