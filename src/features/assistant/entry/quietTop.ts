const TAPPED =
  'a, button, input, label, select, textarea, [role="button"], [role="slider"], [role="tab"]';
const STEP = 8;
/** What is drawn smaller still answers to a thumb so far around its middle. */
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
 * The height from `usual` upwards at which the entry lies over nothing that is tapped, or else over the
 * least of it, in pixels of the page. Null while there is neither an entry nor a page. It is reckoned from
 * where things lie: to ask the page what lies at so many points keeps it from hearing a tap.
 */
export function quietTop(entry: HTMLElement, usual: number): number | null {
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
    // A pixel at its corners isn't worth another place.
    const span = { from: page.top + top + 1, to: page.top + top + box.height - 1 };
    const taps = tapped.reduce((sum, thing) => sum + shared(thing, span), 0);
    if (taps < quietest.taps) quietest = { top, taps };
  }
  return quietest.top;
}
