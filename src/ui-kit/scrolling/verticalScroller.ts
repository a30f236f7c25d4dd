/** What scrolls an element up and down: itself, or the nearest around it. */
export function verticalScroller(element: Element | null): HTMLElement | null {
  for (let at = element; at instanceof HTMLElement; at = at.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(at).overflowY)) return at;
  }
  return null;
}

/** As the `ref` of the chosen row: a long list opens where the row stands in the middle. */
export function scrollToMiddle(row: HTMLElement | null) {
  const list = verticalScroller(row);
  if (!row || !list) return;
  const [place, view] = [row.getBoundingClientRect(), list.getBoundingClientRect()];
  list.scrollTop += place.top + place.height / 2 - (view.top + view.height / 2);
}
