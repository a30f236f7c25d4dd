import type { Page } from 'playwright-core';

/**
 * Returns the texts on the top page that are cut off, or run over their box or the edge of the
 * screen. Texts that can be scrolled into view don't count. The list may contain names that are cut
 * off with "…" on purpose, such as a user's: callers must ignore them.
 */
export const findCutOffTexts = (page: Page): Promise<readonly string[]> =>
  page.evaluate(() => {
    /** Pixels by which letters may extend beyond their box. */
    const SLACK = 1.5;
    /** The same for texts with `text-overflow: ellipsis`: even a tiny overflow cuts them off. */
    const ELLIPSIS_SLACK = 0.05;
    const scrolls = (value: string) => value === 'auto' || value === 'scroll';
    const clips = (value: string) => value === 'hidden' || value === 'clip';

    /** Returns what is wrong with a visible text, or null. Checks all boxes around it. */
    function findFault(text: DOMRect, box: Element, lineHeight: number): string | null {
      let [canScrollX, canScrollY] = [false, false];
      for (let ancestor: Element | null = box; ancestor; ancestor = ancestor.parentElement) {
        const style = getComputedStyle(ancestor);
        if (style.display === 'inline' || style.display === 'contents') continue;
        const edge = ancestor.getBoundingClientRect();
        // A text for screen readers only, or a box without a size whose content is positioned
        // around a point.
        if (edge.width <= 1 || edge.height === 0) return null;
        const isOwn = ancestor === box;
        canScrollX ||= scrolls(style.overflowX);
        canScrollY ||= scrolls(style.overflowY);
        const isClipped = clips(style.overflowX) || clips(style.overflowY);
        const isOutside =
          text.right <= edge.left ||
          text.left >= edge.right ||
          text.bottom <= edge.top ||
          text.top >= edge.bottom;
        if (isOutside && isClipped) return null;
        const over = Math.max(text.right - edge.right, edge.left - text.left);
        const below = Math.max(text.bottom - edge.bottom, edge.top - text.top);
        const slack = style.textOverflow === 'ellipsis' ? ELLIPSIS_SLACK : SLACK;
        if (!canScrollX && over > slack && (isOwn || clips(style.overflowX))) return 'too wide';
        if (!canScrollY && below > lineHeight / 2 && (isOwn || clips(style.overflowY)))
          return 'too high';
        if (style.position === 'fixed') break;
      }
      const isOff = text.right > innerWidth + SLACK || text.left < -SLACK;
      return isOff && !canScrollX ? 'off the screen' : null;
    }

    const cutOffTexts = new Set<string>();
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    for (let node = walker.nextNode(); node; node = walker.nextNode()) {
      const words = node.textContent?.trim() ?? '';
      const element = node.parentElement;
      if (
        !element ||
        !/\p{L}/u.test(words) ||
        element.closest('[inert], [aria-hidden=true], .sr-only')
      )
        continue;
      if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
      const range = document.createRange();
      range.selectNodeContents(node);
      let box: Element = element;
      while (getComputedStyle(box).display === 'inline' && box.parentElement)
        box = box.parentElement;
      const style = getComputedStyle(element);
      const problem = findFault(
        range.getBoundingClientRect(),
        box,
        Number.parseFloat(style.fontSize),
      );
      if (problem) cutOffTexts.add(`${words}: ${problem}`);
    }
    return [...cutOffTexts];
  });
