import { verticalScroller } from '../scrolling/verticalScroller';
import { prefersReducedMotion } from '../theme/prefersReducedMotion';

const SLIDE = { duration: 250, easing: 'cubic-bezier(0.215, 0.61, 0.355, 1)' };

/** So long after a finger has let go its pages can still slide to their place. */
const HAND_LASTS_MS = 1000;

/** The row of pages that the browser scrolls sideways, and what moves in it without a new drawing. */
export class Pager {
  private element: HTMLElement | null = null;
  private tops: PageTops | null = null;
  private handUntil = 0;

  readonly attach = (element: HTMLElement | null) => {
    this.element = element;
    if (element) this.tops ??= new PageTops(element);
  };

  /** 1.5 is halfway from the second page to the third. */
  get position(): number {
    const { scrollLeft, clientWidth } = this.element ?? { scrollLeft: 0, clientWidth: 0 };
    if (!clientWidth) return 0;
    const position = Math.abs(scrollLeft) / clientWidth;
    const nearest = Math.round(position);
    // A screen with two and a half dots to the pixel rarely stops at a whole one.
    return Math.abs(position - nearest) * clientWidth < 1 ? nearest : position;
  }

  private get pageWidth(): number {
    const { element } = this;
    if (!element) return 0;
    return getComputedStyle(element).direction === 'rtl'
      ? -element.clientWidth
      : element.clientWidth;
  }

  /** A finger or a wheel moves what lies here, maybe the pages. */
  readonly feelHand = () => {
    this.handUntil = performance.now() + HAND_LASTS_MS;
  };

  /**
   * Only a hand turns pages. The browser scrolls them too, to show what has the focus or was
   * searched for, also while the screen around them still slides in: then they go back.
   */
  isTurnedByHand(index: number): boolean {
    if (performance.now() < this.handUntil) {
      this.feelHand();
      return true;
    }
    if (this.element && this.position !== index) {
      this.element.scrollLeft = index * this.pageWidth;
    }
    return false;
  }

  /** A finger that holds the pages in between is left alone. */
  stand(index: number) {
    if (this.element && Number.isInteger(this.position)) {
      this.element.scrollLeft = index * this.pageWidth;
    }
  }

  /** A neighbour that a finger draws in shows what it will show when it is the chosen one. */
  lineUp(index: number) {
    const page = this.element?.children[index];
    if (page instanceof HTMLElement) page.style.marginTop = `${this.tops?.shiftOf(index) ?? 0}px`;
  }

  /** To a page that was tapped; one that was swiped to is there already, and nothing slides. */
  turn(from: number, to: number): Animation[] {
    const scrolled = this.tops?.change(from, to) ?? 0;
    for (const page of this.element?.children ?? []) (page as HTMLElement).style.marginTop = '';
    if (this.position === to) return [];
    this.stand(to);
    if (prefersReducedMotion()) return [];

    // However far apart the two are, they pass as neighbours, without those in between.
    const side = Math.sign(to - from);
    return [
      this.slide(from, to - from, to - from - side, scrolled),
      this.slide(to, side, 0, 0),
    ].filter((slide) => slide !== undefined);
  }

  private slide(page: number, start: number, end: number, y: number): Animation | undefined {
    const translate = [start, end].map((pages) => `${pages * this.pageWidth}px ${y}px`);
    return this.element?.children[page]?.firstElementChild?.animate({ translate }, SLIDE);
  }
}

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
class PageTops {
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
