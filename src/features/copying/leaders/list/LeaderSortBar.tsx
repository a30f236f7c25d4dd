/*
 * Renders a button for each sort field, with an arrow for its order, and a period menu while the
 * selected field depends on the period. The bar has no state of its own: it derives a complete new
 * sorting from the current one and hands it to the parent, which passes it back as the value.
 * Orders are kept per field, so switching fields loses none of them.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import { LEADER_SORTS, type LeaderSort, type Period, type SortOrder } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { Icon } from '@/ui-kit/Icon';
import { PeriodMenu } from '../../figures/PeriodMenu';

/**
 * Text keys that are passed to t() on render. A sort field without an entry here doesn't compile.
 */
const LABELS: Readonly<Record<LeaderSort, string>> = {
  YIELD_RATE: 'trade_copyRoi',
  WIN_RATE: 'assets_winRate',
  DRAWDOWN: 'trade_drawdown',
  AUM: 'trade_aum',
  FOLLOWER_COUNT: 'trade_copyNum',
};

/** Returns whether the values of a sort field are the same for every period. */
const isSameForAllPeriods = (sort: LeaderSort) => sort === 'AUM' || sort === 'FOLLOWER_COUNT';

export interface LeaderSorting {
  readonly sort: LeaderSort;
  /** Each sort field keeps its own order. */
  readonly orders: Readonly<Record<LeaderSort, SortOrder>>;
  readonly period: Period;
}

interface LeaderSortBarProps {
  readonly value: LeaderSorting;
  readonly onChange: (value: LeaderSorting) => void;
}

/** Buttons to sort the list of lead traders. Tapping the selected one reverses the order. */
export function LeaderSortBar({ value, onChange }: LeaderSortBarProps) {
  const t = useText();
  const { sort: selected, orders, period } = value;
  const selectSort = (sort: LeaderSort) => {
    // Selecting another field leaves the orders alone. If the yield rate was turned to ASC, going
    // to the win rate and back shows it in ASC again.
    if (sort !== selected) return onChange({ ...value, sort });
    const reversed = orders[sort] === 'DESC' ? 'ASC' : 'DESC';
    // Copies the orders and replaces one entry, as the current value is read-only and belongs to
    // the parent.
    onChange({ ...value, orders: { ...orders, [sort]: reversed } });
  };
  return (
    <div className="flex items-center gap-3 px-4 py-3">
      <div className="fading-end -my-1.5 flex min-w-0 flex-1 gap-2 overflow-x-auto py-1.5 [scrollbar-width:none]">
        {LEADER_SORTS.map((sort) => {
          // Looked up per field, so buttons that aren't selected also show the order that a tap
          // would apply.
          const isBestFirst = orders[sort] === 'DESC';
          return (
            <ChoiceButton
              key={sort}
              selected={sort === selected}
              aria-description={t(isBestFirst ? 'trade_bestFirst' : 'trade_bestLast')}
              onClick={() => selectSort(sort)}
              className="touch-target flex min-h-8 shrink-0 items-center gap-0.5 rounded-lg border px-2.5 text-12"
            >
              {t(LABELS[sort])}
              <Icon icon={isBestFirst ? ArrowDown : ArrowUp} size={12} />
            </ChoiceButton>
          );
        })}
      </div>
      {!isSameForAllPeriods(selected) && (
        <PeriodMenu period={period} onChange={(days) => onChange({ ...value, period: days })} />
      )}
    </div>
  );
}
