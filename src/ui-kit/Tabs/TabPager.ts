import { findVerticalScroller } from '../scrolling/findVerticalScroller';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';

const SLIDE = { duration: 250, easing: 'cubic-bezier(0.215, 0.61, 0.355, 1)' };

/** Time after the last touch during which the pages may still slide into place. */
const USER_SCROLL_MS = 1000;

/**
 * Controls the row of tab pages, which the browser scrolls sideways. Moves the pages without a
 * React render.
 */
export class TabPager {
  private element: HTMLElement | null = null;
  private scrollPositions: PageScrollPositions | null = null;
  private userScrollUntil = 0;

  readonly attach = (element: HTMLElement | null) => {
    this.element = element;
    if (element) this.scrollPositions ??= new PageScrollPositions(element);
  };

  /** Index of the visible page. 1.5 is halfway between the second and the third page. */
  get position(): number {
    const { scrollLeft, clientWidth } = this.element ?? { scrollLeft: 0, clientWidth: 0 };
    if (!clientWidth) return 0;
    const position = Math.abs(scrollLeft) / clientWidth;
    const nearest = Math.round(position);
    // On screens with a fractional pixel ratio, such as 2.5, scrolling rarely stops at a whole
    // pixel.
    return Math.abs(position - nearest) * clientWidth < 1 ? nearest : position;
  }

  private get pageWidth(): number {
    const { element } = this;
    if (!element) return 0;
    return getComputedStyle(element).direction === 'rtl'
      ? -element.clientWidth
      : element.clientWidth;
  }

  /**
   * Called when the user scrolls anything inside the pages by touch or mouse wheel, possibly the
   * pages themselves.
   */
  readonly onUserScroll = () => {
    this.userScrollUntil = performance.now() + USER_SCROLL_MS;
  };

  /**
   * Returns whether the user is scrolling the pages. If not, scrolls back to the page `index`:
   * browsers also scroll the pages to show an element with the focus or a text found on the page,
   * even while the screen is still sliding in.
   */
  acceptUserScroll(index: number): boolean {
    if (performance.now() < this.userScrollUntil) {
      this.onUserScroll();
      return true;
    }
    if (this.element && this.position !== index) {
      this.element.scrollLeft = index * this.pageWidth;
    }
    return false;
  }

  /** Jumps to a page, unless the user is holding the row between two pages. */
  jumpTo(index: number) {
    if (this.element && Number.isInteger(this.position)) {
      this.element.scrollLeft = index * this.pageWidth;
    }
  }

  /**
   * Shifts a page vertically while the user swipes it into view, so that it already shows the part
   * that it will show when it is selected.
   */
  alignPage(index: number) {
    const page = this.element?.children[index];
    if (page instanceof HTMLElement)
      page.style.marginTop = `${this.scrollPositions?.shiftOf(index) ?? 0}px`;
  }

  /**
   * Switches to another page. Returns the running animations: none after a swipe, as the page is
   * already in place.
   */
  slideTo(from: number, to: number): Animation[] {
    const scrolled = this.scrollPositions?.switchPage(from, to) ?? 0;
    for (const page of this.element?.children ?? []) (page as HTMLElement).style.marginTop = '';
    if (this.position === to) return [];
    this.jumpTo(to);
    if (prefersReducedMotion()) return [];

    // Moves the two pages as if they were neighbours, without showing those in between.
    const side = Math.sign(to - from);
    return [
      this.slide(from, to - from, to - from - side, scrolled),
      this.slide(to, side, 0, 0),
    ].filter((slide) => slide !== undefined);
  }

  /**
   * Animates a page sideways from `start` to `end`, counted in page widths from its place in the
   * row. During the animation, the page is shifted down by `y` pixels.
   */
  private slide(page: number, start: number, end: number, y: number): Animation | undefined {
    const translate = [start, end].map((pages) => `${pages * this.pageWidth}px ${y}px`);
    return this.element?.children[page]?.firstElementChild?.animate({ translate }, SLIDE);
  }
}

/**
 * Returns the bottom edge of the sticky elements above `element`, such as the tab bar or a row of
 * column titles. If there are none, returns the top of the scroll container.
 */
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
 * Scroll position of each page, for pages that scroll with the whole screen, below a header. Once
 * the header is scrolled away, a page opens at its own position instead of that of the previous
 * page.
 */
class PageScrollPositions {
  private readonly hiddenHeights = new Map<number, number>();

  constructor(private readonly pages: HTMLElement) {}

  /** Returns the height of the part that is scrolled out of view at the top. */
  private measureHiddenHeight(): number {
    const scroller = findVerticalScroller(this.pages.parentElement);
    if (!scroller) return 0;
    const edge = pinnedEdge(this.pages, scroller);
    const hidden = Math.max(edge - this.pages.getBoundingClientRect().top, 0);
    // Keeps the header scrolled away, even if the next page is short.
    if (hidden > 0) {
      this.pages.style.minHeight = `${scroller.getBoundingClientRect().bottom - edge}px`;
    }
    return hidden;
  }

  /**
   * Returns how many pixels a page must be moved down to show the part that it will show when it is
   * selected.
   */
  shiftOf(page: number): number {
    const hidden = this.measureHiddenHeight();
    return hidden && hidden - (this.hiddenHeights.get(page) ?? 0);
  }

  /**
   * Scrolls to the position of the newly selected page. Returns the scrolled distance in pixels.
   */
  switchPage(from: number, to: number): number {
    const shift = this.shiftOf(to);
    this.hiddenHeights.set(from, this.measureHiddenHeight());
    if (shift) findVerticalScroller(this.pages)?.scrollBy({ top: -shift, behavior: 'instant' });
    return -shift;
  }
}
