const TAPPED =
  'a, button, input, label, select, textarea, [role="button"], [role="slider"], [role="tab"]';
const STEP = 8;
/** Parts of its width and of its height. */
const SAMPLES = [0.02, 0.5, 0.98];

/**
 * The height from `usual` upwards at which the entry lies over nothing that is tapped, or else over the
 * least of it, in pixels of the page. Null while there is neither an entry nor a page.
 */
export function quietTop(entry: HTMLElement, usual: number): number | null {
  const page = entry.offsetParent?.getBoundingClientRect();
  const box = entry.getBoundingClientRect();
  if (!page || box.height === 0) return null;
  const left = Math.max(box.left, page.left);
  const right = Math.min(box.right, page.right);
  const isTapped = (x: number, y: number) =>
    document
      .elementsFromPoint(x, y)
      .find((below) => !entry.contains(below))
      ?.closest(TAPPED);
  let quietest = { top: usual * page.height, taps: Number.POSITIVE_INFINITY };
  for (let { top } = quietest; top > 0 && quietest.taps > 0; top -= STEP) {
    const points = SAMPLES.flatMap((down) =>
      SAMPLES.map((along) => [left + along * (right - left), page.top + top + down * box.height]),
    );
    const taps = points.filter(([x = 0, y = 0]) => isTapped(x, y)).length;
    if (taps < quietest.taps) quietest = { top, taps };
  }
  return quietest.top;
}
