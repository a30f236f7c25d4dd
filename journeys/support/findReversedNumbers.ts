import type { Page } from 'playwright-core';

/**
 * Returns the numbers, pairs and codes on a page that aren't displayed from left to right, such as
 * "-5.2 USDT" as "USDT 5.2-".
 */
export const findReversedNumbers = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    // Invisible characters that set the text direction.
    const directionMarks = '[\\u2066-\\u2069]*';
    // Such as in "5%", "20X" (leverage) and "5.2 USDT".
    const unit = `(?:[%X]| ?${directionMarks}[A-Z]{2,})`;
    const numberPattern = new RegExp(
      `[-+−≈$]?${directionMarks}\\d[\\d.,:]*${directionMarks}${unit}?|[A-Z]{2,}/[A-Z]{2,}`,
      'g',
    );

    /**
     * Texts by paragraph. A block is one paragraph; in a flex or grid box, each text is its own.
     */
    const paragraphs = new Map<Node, Text[]>();
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const text = texts.currentNode as Text;
      let block = text.parentElement;
      if (!block?.checkVisibility({ visibilityProperty: true })) continue;
      while (block?.parentElement && getComputedStyle(block).display === 'inline') {
        block = block.parentElement;
      }
      if (!block || block.closest('svg, script, style')) continue;
      const isRow = /flex|grid/.test(getComputedStyle(block).display);
      const paragraph = isRow ? text : block;
      paragraphs.set(paragraph, [...(paragraphs.get(paragraph) ?? []), text]);
    }

    const range = document.createRange();
    const letterBox = ([text, at]: readonly [Text, number]) => {
      range.setStart(text, at);
      range.setEnd(text, at + 1);
      return range.getBoundingClientRect();
    };
    const isLeftToRight = (letters: readonly (readonly [Text, number])[]) =>
      letters
        .map(letterBox)
        .filter(({ width }) => width > 0)
        .every((box, index, all) => {
          const before = all[index - 1];
          return !before || box.top > before.bottom - 1 || box.left > before.left - 1;
        });

    return [...paragraphs.values()].flatMap((parts) => {
      const letters = parts.flatMap((text) =>
        Array.from({ length: text.length }, (_, at) => [text, at] as const),
      );
      const words = parts.map(({ data }) => data).join('');
      return [...words.matchAll(numberPattern)]
        .filter(({ 0: { length }, index }) => !isLeftToRight(letters.slice(index, index + length)))
        .map(([found]) => `${found} in "${words}"`);
    });
  });
