import type { MouseEventHandler } from 'react';
import { chooseMarketSort, type MarketSort, useMarketSort } from '@/data/markets';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { verticalScroller } from '@/ui-kit/scrolling/verticalScroller';

interface SortHeaderProps {
  /** Under which the order of the list is kept. */
  readonly listKey: string;
  /** The order of a list that has never been sorted. */
  readonly usual?: MarketSort | undefined;
}

/** The titles of the columns of a market list: a tap on one sorts by it. */
export function SortHeader({ listKey, usual }: SortHeaderProps) {
  const t = useText();
  const sort = useMarketSort(listKey, usual);
  const title = (column: SortColumn, label: string) => (
    <SortTitle
      label={label}
      direction={sort.startsWith(column) ? sort.slice(column.length + 1) : ''}
      onClick={({ currentTarget }) => {
        chooseMarketSort(listKey, nextSort(column, sort));
        showFirstRow(currentTarget);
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
  /** "Ascending", "Descending", or empty where another column is in force. */
  readonly direction: string;
  readonly onClick: MouseEventHandler;
}

function SortTitle({ label, direction, onClick }: SortTitleProps) {
  const t = useText();
  const lit = (wanted: string) => (direction === wanted ? 'fill-accent' : undefined);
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
        <path d="M4 1.2 7.2 5H.8z" className={lit('Ascending')} />
        <path d="M4 10.8.8 7h6.4z" className={lit('Descending')} />
      </svg>
    </PressableSurface>
  );
}

export type SortColumn = 'Name' | 'Vol' | 'Price' | 'Rise';

/** A column is sorted from the top, from the bottom, and not at all. */
export function nextSort(column: SortColumn, current: MarketSort): MarketSort {
  if (current === `${column}_Descending`) return `${column}_Ascending`;
  return current === `${column}_Ascending` ? 'Normal' : `${column}_Descending`;
}

/** Scrolls a list up to its beginning, which lies hidden behind the titles that stay above it. */
function showFirstRow(title: Element) {
  const titles = title.closest('.sticky');
  const rows = titles?.nextElementSibling;
  if (!titles || !rows) return;
  const hidden = titles.getBoundingClientRect().bottom - rows.getBoundingClientRect().top;
  if (hidden > 0) verticalScroller(titles)?.scrollBy({ top: -hidden });
}
