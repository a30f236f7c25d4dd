import type { MouseEventHandler } from 'react';
import { type MarketSort, setMarketSort, useMarketSort } from '@/data/markets';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { findVerticalScroller } from '@/ui-kit/scrolling/findVerticalScroller';

interface SortHeaderProps {
  /** Storage key of the list's sorting. */
  readonly listKey: string;
  /** Sorting until the user chooses one. */
  readonly defaultSort?: MarketSort | undefined;
}

/** Column headers of a market list. A tap on a header sorts the list by its column. */
export function SortHeader({ listKey, defaultSort }: SortHeaderProps) {
  const t = useText();
  const sort = useMarketSort(listKey, defaultSort);
  const title = (column: SortColumn, label: string) => (
    <SortTitle
      label={label}
      direction={sort.startsWith(column) ? sort.slice(column.length + 1) : ''}
      onClick={({ currentTarget }) => {
        setMarketSort(listKey, nextSort(column, sort));
        scrollToFirstRow(currentTarget);
      }}
    />
  );
  return (
    <div className="flex h-8 items-center gap-3 px-4 text-11 text-tertiary">
      <span className="flex min-w-0 flex-1 items-center gap-1">
        {title('Name', t('market_coinPair'))}/{title('Vol', t('market_turnover'))}
      </span>
      {title('Price', t('market_lastPrice'))}
      <span className="flex w-16 justify-end min-[360px]:w-19">
        {title('Rise', t('market_changePrice'))}
      </span>
    </div>
  );
}

interface SortTitleProps {
  readonly label: string;
  /** "Ascending", "Descending", or empty if the list isn't sorted by this column. */
  readonly direction: string;
  readonly onClick: MouseEventHandler;
}

function SortTitle({ label, direction, onClick }: SortTitleProps) {
  const t = useText();
  const arrowClassNameOf = (arrowDirection: string) =>
    direction === arrowDirection ? 'fill-accent' : undefined;
  return (
    <PressableSurface
      aria-description={direction && t(`market_sorted${direction}`)}
      onClick={onClick}
      className="touch-target flex min-w-0 items-center gap-0.5 rounded"
    >
      <ShrinkText min={8}>{label}</ShrinkText>
      <svg
        aria-hidden="true"
        viewBox="0 0 8 12"
        className="h-3 w-2 shrink-0 fill-(--text-color-hint)"
      >
        <path d="M4 1.2 7.2 5H.8z" className={arrowClassNameOf('Ascending')} />
        <path d="M4 10.8.8 7h6.4z" className={arrowClassNameOf('Descending')} />
      </svg>
    </PressableSurface>
  );
}

export type SortColumn = 'Name' | 'Vol' | 'Price' | 'Rise';

/**
 * Returns the sorting after a tap on a column: first descending, then ascending, then the default
 * order.
 */
export function nextSort(column: SortColumn, current: MarketSort): MarketSort {
  if (current === `${column}_Descending`) return `${column}_Ascending`;
  return current === `${column}_Ascending` ? 'Normal' : `${column}_Descending`;
}

/** Scrolls the list up to its first row, which may be hidden behind the sticky headers. */
function scrollToFirstRow(title: Element) {
  const header = title.closest('.sticky');
  const rows = header?.nextElementSibling;
  if (!header || !rows) return;
  const hiddenHeight = header.getBoundingClientRect().bottom - rows.getBoundingClientRect().top;
  if (hiddenHeight > 0) findVerticalScroller(header)?.scrollBy({ top: -hiddenHeight });
}
