import { verticalScroller } from '../scrolling/verticalScroller';

/** The lower edge of what is pinned above an element: the bar with the tabs, a row of column titles. */
function pinnedEdge(element: Element, scroller: Element): number {
  let edge = scroller.getBoundingClientRect().top;
  for (let at: Element | null = element; at && at !== scroller; at = at.parentElement) {
    for (let above = at.previousElementSibling; above; above = above.previousElementSibling) {
      if (getComputedStyle(above).position !== 'sticky') continue;
      edge = Math.max(edge, above.getBoundingClientRect().bottom);
    }
  }
  return edge;
}

/**
 * For pages that scroll with the screen around them, under a header that scrolls away. Once it is
 * gone, a page comes in at its start or where it was left, not in the middle because its neighbour
 * was there.
 */
export class PageTops {
  private readonly left = new Map<number, number>();

  constructor(private readonly pages: HTMLElement) {}

  /** How much of the pages lies above what is in view. */
  private hiddenPart(): number {
    const scroller = verticalScroller(this.pages.parentElement);
    if (!scroller) return 0;
    const edge = pinnedEdge(this.pages, scroller);
    const hidden = Math.max(edge - this.pages.getBoundingClientRect().top, 0);
    // However short the next page is, the header stays away.
    if (hidden > 0) {
      this.pages.style.minHeight = `${scroller.getBoundingClientRect().bottom - edge}px`;
    }
    return hidden;
  }

  /** How far down a page is drawn so that it shows now what it will show as the chosen one. */
  shiftOf(page: number): number {
    const hidden = this.hiddenPart();
    return hidden && hidden - (this.left.get(page) ?? 0);
  }

  /** Scrolls to the place of the page that is the chosen one now, and answers how far that was. */
  change(from: number, to: number): number {
    const shift = this.shiftOf(to);
    this.left.set(from, this.hiddenPart());
    if (shift) verticalScroller(this.pages)?.scrollBy({ top: -shift, behavior: 'instant' });
    return -shift;
  }
}
