import { ArrowDown, ArrowUp } from 'lucide-react';
import { LEADER_SORTS, type LeaderSort, type Period, type SortOrder } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { Icon } from '@/ui-kit/Icon';
import { PeriodMenu } from '../../figures/PeriodMenu';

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
  /** Each way of sorting keeps its own. */
  readonly orders: Readonly<Record<LeaderSort, SortOrder>>;
  readonly period: Period;
}

interface LeaderSortBarProps {
  readonly value: LeaderOrder;
  readonly onChange: (value: LeaderOrder) => void;
}

/** By what lead traders are compared; what is chosen already is turned round by another tap. */
export function LeaderSortBar({ value, onChange }: LeaderSortBarProps) {
  const t = useText();
  const { sort: chosen, orders, period } = value;
  const choose = (sort: LeaderSort) => {
    if (sort !== chosen) return onChange({ ...value, sort });
    const turned = orders[sort] === 'DESC' ? 'ASC' : 'DESC';
    onChange({ ...value, orders: { ...orders, [sort]: turned } });
  };
  return (
    <div className="flex items-center gap-3 px-4 py-3">
      <div className="fading-end -my-1.5 flex min-w-0 flex-1 gap-2 overflow-x-auto py-1.5 [scrollbar-width:none]">
        {LEADER_SORTS.map((sort) => {
          const isBestFirst = orders[sort] === 'DESC';
          return (
            <Choice
              key={sort}
              chosen={sort === chosen}
              aria-description={t(isBestFirst ? 'trade_bestFirst' : 'trade_bestLast')}
              onClick={() => choose(sort)}
              className="touch-target flex min-h-8 shrink-0 items-center gap-0.5 rounded-lg border px-2.5 text-12"
            >
              {t(WORDS[sort])}
              <Icon icon={isBestFirst ? ArrowDown : ArrowUp} size={12} />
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
