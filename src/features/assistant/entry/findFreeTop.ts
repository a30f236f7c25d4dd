const TAPPED =
  'a, button, input, label, select, textarea, [role="button"], [role="slider"], [role="tab"]';
const STEP = 8;
/**
 * Minimum size of a tap target, in pixels. Smaller elements also react to taps around them, within
 * this size.
 */
const THUMB = 44;

interface Span {
  readonly from: number;
  readonly to: number;
}

const spanOf = (start: number, size: number): Span => {
  const around = Math.max(0, THUMB - size) / 2;
  return { from: start - around, to: start + size + around };
};

const shared = (one: Span, other: Span) =>
  Math.max(0, Math.min(one.to, other.to) - Math.max(one.from, other.from));

/**
 * Returns where to place the entry so that it covers no tap targets, or as few as possible: its
 * distance from the top of the page, in pixels. Searches upwards from `usual`, a fraction of the
 * page's height. Returns null if the entry isn't displayed.
 *
 * Compares the boxes of all elements. Calling `elementFromPoint` for so many points would delay the
 * reaction to taps.
 */
export function findFreeTop(entry: HTMLElement, usual: number): number | null {
  const page = entry.offsetParent?.getBoundingClientRect();
  const box = entry.getBoundingClientRect();
  if (!page || box.height === 0) return null;
  const width = { from: Math.max(box.left, page.left), to: Math.min(box.right, page.right) };
  const tapped = [...document.querySelectorAll(TAPPED)].flatMap((thing) => {
    const { left, top, width: wide, height } = thing.getBoundingClientRect();
    const isBeside = wide === 0 || shared(spanOf(left, wide), width) === 0;
    return isBeside || entry.contains(thing) ? [] : spanOf(top, height);
  });
  let quietest = { top: usual * page.height, taps: Number.POSITIVE_INFINITY };
  for (let { top } = quietest; top > 0 && quietest.taps > 0; top -= STEP) {
    // An overlap of a single pixel at the edges doesn't matter.
    const span = { from: page.top + top + 1, to: page.top + top + box.height - 1 };
    const taps = tapped.reduce((sum, thing) => sum + shared(thing, span), 0);
    if (taps < quietest.taps) quietest = { top, taps };
  }
  return quietest.top;
}
