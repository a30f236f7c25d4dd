/** The underline is a short bar below the middle of the label; every other highlight covers its tab. */
const UNDERLINE_WIDTH = 20;

const between = (from: number, to: number, part: number) => from + (to - from) * part;

function highlightOf(tab: HTMLElement, isUnderline: boolean) {
  const { offsetLeft, offsetWidth } = tab;
  if (!isUnderline) return { left: offsetLeft, width: offsetWidth };
  return { left: offsetLeft + (offsetWidth - UNDERLINE_WIDTH) / 2, width: UNDERLINE_WIDTH };
}

/**
 * Moves the highlight and blends the labels of a tab bar without drawing it anew. At a whole
 * position it glides there, in between it stays under the finger.
 */
export function showPosition(
  bar: HTMLElement,
  position: number,
  glides = Number.isInteger(position),
) {
  const tabs = bar.querySelectorAll<HTMLElement>('[role=tab]');
  const index = Math.min(Math.max(Math.floor(position), 0), tabs.length - 1);
  const tab = tabs[index];
  if (!tab) return;

  bar.toggleAttribute('data-still', !glides);
  tabs.forEach((other, place) => {
    const near = Math.max(1 - Math.abs(place - position), 0);
    other.style.setProperty('--near', String(near));
  });

  const highlight = bar.querySelector<HTMLElement>('.tab-highlight');
  if (!highlight) return;
  const isUnderline = bar.dataset.kind === 'underline';
  const from = highlightOf(tab, isUnderline);
  const to = highlightOf(tabs[index + 1] ?? tab, isUnderline);
  highlight.style.translate = `${between(from.left, to.left, position - index)}px`;
  highlight.style.width = `${between(from.width, to.width, position - index)}px`;
}
