/** Returns the element itself or its nearest ancestor that scrolls vertically. */
export function findVerticalScroller(element: Element | null): HTMLElement | null {
  for (let ancestor = element; ancestor instanceof HTMLElement; ancestor = ancestor.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(ancestor).overflowY)) return ancestor;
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
  const [rowBox, listBox] = [row.getBoundingClientRect(), list.getBoundingClientRect()];
  list.scrollTop += rowBox.top + rowBox.height / 2 - (listBox.top + listBox.height / 2);
}
