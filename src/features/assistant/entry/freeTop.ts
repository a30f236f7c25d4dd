const TAPPED =
  'a, button, input, label, select, textarea, [role="button"], [role="slider"], [role="tab"]';
const STEP = 8;

/**
 * The height from `usual` upwards at which the entry lies over nothing that is tapped, in pixels of the
 * page; null where there is none.
 */
export function freeTop(entry: HTMLElement, usual: number): number | null {
  const page = entry.offsetParent?.getBoundingClientRect();
  const box = entry.getBoundingClientRect();
  if (!page || box.height === 0) return null;
  const left = Math.max(box.left, page.left) + 1;
  const right = Math.min(box.right, page.right) - 1;
  const isTapped = (x: number, y: number) =>
    document
      .elementsFromPoint(x, y)
      .find((below) => !entry.contains(below))
      ?.closest(TAPPED);
  for (let top = usual * page.height; top > 0; top -= STEP) {
    const heights = [0.02, 0.5, 0.98].map((part) => page.top + top + part * box.height);
    const columns = [left, (left + right) / 2, right];
    if (!heights.some((y) => columns.some((x) => isTapped(x, y)))) return top;
  }
  return null;
}
