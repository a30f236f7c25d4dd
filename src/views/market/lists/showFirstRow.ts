import { verticalScroller } from '@/ui-kit/scrolling/verticalScroller';

/** Scrolls a list up to its beginning, which lies hidden behind the titles that stay above it. */
export function showFirstRow(title: Element) {
  const titles = title.closest('.sticky');
  const rows = titles?.nextElementSibling;
  if (!titles || !rows) return;
  const hidden = titles.getBoundingClientRect().bottom - rows.getBoundingClientRect().top;
  if (hidden > 0) verticalScroller(titles)?.scrollBy({ top: -hidden });
}
