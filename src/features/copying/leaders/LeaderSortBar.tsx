/*
 * Renders a scrollable row of sort choices, plus a period menu while the chosen sort depends on
 * the period. The bar keeps no state: it reads the sort, order and period from its value and
 * reports each tap as a complete new value. The parent has to store that value and pass it back,
 * or nothing on the bar changes.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import { LEADER_SORTS, type LeaderSort, type Period, type SortOrder } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { Icon } from '@/ui-kit/Icon';
import { PeriodMenu } from '../figures/PeriodMenu';

/**
 * Keys for t(), not display texts. The Record type makes the compiler reject a sort that has no
 * key.
 */
const WORDS: Readonly<Record<LeaderSort, string>> = {
  YIELD_RATE: 'trade_copyRoi',
  WIN_RATE: 'assets_winRate',
  DRAWDOWN: 'trade_drawdown',
  AUM: 'trade_aum',
  FOLLOWER_COUNT: 'trade_copyNum',
};

/** What is the same whatever the period. */
const isTimeless = (sort: LeaderSort) => sort === 'AUM' || sort === 'FOLLOWER_COUNT';

export interface LeaderOrder {
  readonly sort: LeaderSort;
  /**
   * A single order, which belongs to whichever sort is chosen.
   */
  readonly order: SortOrder;
  readonly period: Period;
}

interface LeaderSortBarProps {
  readonly value: LeaderOrder;
  readonly onChange: (value: LeaderOrder) => void;
}

/** By what lead traders are compared; what is chosen already is turned round by another tap. */
export function LeaderSortBar({ value, onChange }: LeaderSortBarProps) {
  const t = useText();
  const { sort: chosen, order, period } = value;
  return (
    <div className="flex items-center gap-3 px-4 py-1.5">
      <div className="-my-1.5 flex min-w-0 flex-1 gap-2 overflow-x-auto py-1.5 [scrollbar-width:none]">
        {LEADER_SORTS.map((sort) => {
          const isChosen = sort === chosen;
          // Used only by the chosen button: with DESC set, tapping it sends ASC, and the next tap
          // sends DESC again. Any other button starts at DESC, whatever the order was before.
          const other = order === 'DESC' ? 'ASC' : 'DESC';
          return (
            <Choice
              key={sort}
              chosen={isChosen}
              aria-description={
                isChosen ? t(order === 'DESC' ? 'trade_bestFirst' : 'trade_bestLast') : undefined
              }
              onClick={() => onChange({ period, sort, order: isChosen ? other : 'DESC' })}
              className="touch-target flex min-h-8 shrink-0 items-center gap-0.5 rounded-lg border px-2.5 text-12"
            >
              {t(WORDS[sort])}
              {isChosen && <Icon icon={order === 'DESC' ? ArrowDown : ArrowUp} size={12} />}
            </Choice>
          );
        })}
      </div>
      {!isTimeless(chosen) && (
        <PeriodMenu period={period} onChange={(days) => onChange({ ...value, period: days })} />
      )}
    </div>
  );
}
