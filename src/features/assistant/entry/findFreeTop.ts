const TAP_TARGETS =
  'a, button, input, label, select, textarea, [role="button"], [role="slider"], [role="tab"]';
const SEARCH_STEP_PX = 8;
/**
 * Minimum size of a tap target, in pixels. Smaller elements also react to taps around them, within
 * this size.
 */
const MIN_TARGET_SIZE = 44;

interface Span {
  readonly from: number;
  readonly to: number;
}

const tapSpanOf = (start: number, size: number): Span => {
  const margin = Math.max(0, MIN_TARGET_SIZE - size) / 2;
  return { from: start - margin, to: start + size + margin };
};

const overlapOf = (one: Span, other: Span) =>
  Math.max(0, Math.min(one.to, other.to) - Math.max(one.from, other.from));

/**
 * Returns where to place the button `AssistantEntry` so that it covers no other tap targets, or as
 * few as possible: its distance from the top of the page, in pixels. Searches upwards from
 * `startFraction`, a fraction of the page's height. Returns null if the button isn't displayed.
 *
 * Compares the boxes of all elements. Calling `elementFromPoint` for so many points would delay the
 * reaction to taps.
 */
export function findFreeTop(entry: HTMLElement, startFraction: number): number | null {
  const page = entry.offsetParent?.getBoundingClientRect();
  const box = entry.getBoundingClientRect();
  if (!page || box.height === 0) return null;
  const horizontalSpan = {
    from: Math.max(box.left, page.left),
    to: Math.min(box.right, page.right),
  };
  const targetSpans = [...document.querySelectorAll(TAP_TARGETS)].flatMap((element) => {
    const { left, top, width: elementWidth, height } = element.getBoundingClientRect();
    const isBeside =
      elementWidth === 0 || overlapOf(tapSpanOf(left, elementWidth), horizontalSpan) === 0;
    return isBeside || entry.contains(element) ? [] : tapSpanOf(top, height);
  });
  let best = { top: startFraction * page.height, coveredPixels: Number.POSITIVE_INFINITY };
  for (let { top } = best; top > 0 && best.coveredPixels > 0; top -= SEARCH_STEP_PX) {
    // An overlap of a single pixel at the edges doesn't matter.
    const span = { from: page.top + top + 1, to: page.top + top + box.height - 1 };
    const coveredPixels = targetSpans.reduce((sum, target) => sum + overlapOf(target, span), 0);
    if (coveredPixels < best.coveredPixels) best = { top, coveredPixels };
  }
  return best.top;
}
