import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useAmountMask, useAmountsHidden } from '@/data/assets/display';
import { maxDecimal, toDecimalOrZero } from '@/lib/decimal';
import { formatCompact } from '@/lib/numbers';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import type { StatementMonth } from './months';

/** Heights of the bars in pixels. */
const [MAX_BAR_HEIGHT, MIN_BAR_HEIGHT] = [105, 5];

interface MonthChartProps {
  readonly months: readonly StatementMonth[];
  readonly selected: string;
  readonly onChoose: (month: string) => void;
  /** Undefined if there is no earlier month. The same goes for `onForward` and later months. */
  readonly onBack: (() => void) | undefined;
  readonly onForward: (() => void) | undefined;
}

/** Bar chart with the totals of a few months. */
export function MonthChart({ months, selected, onChoose, onBack, onForward }: MonthChartProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  const isHidden = useAmountsHidden();
  const sums = months.map(({ total }) => toDecimalOrZero(total));
  const largest = sums.reduce(maxDecimal, toDecimalOrZero(0));
  const heightOf = (index: number) =>
    largest.isZero() || isHidden ? 0 : (sums[index]?.div(largest).toNumber() ?? 0) * MAX_BAR_HEIGHT;
  return (
    <div className="flex h-40 items-center">
      <IconButton icon={ChevronLeft} label={t('cards_earlierMonth')} onClick={onBack} />
      <div className="flex min-w-0 flex-1 items-end justify-center gap-3 self-stretch">
        {months.map(({ month }, index) => (
          <ChoiceButton
            key={month}
            selected={month === selected}
            onClick={() => onChoose(month)}
            className="flex w-13 flex-col items-center justify-end gap-1 self-stretch rounded-lg pb-1 text-12 tabular-nums"
          >
            <span className="font-medium">{maskAmount(formatCompact(sums[index]))}</span>
            <span
              style={{ height: Math.max(heightOf(index), MIN_BAR_HEIGHT) }}
              className={`w-4 rounded-full border border-accent transition-all duration-800 ease-out ${month === selected ? 'bg-accent' : 'bg-accent/30'}`}
            />
            <span dir="ltr">{month.replace('-', '.')}</span>
          </ChoiceButton>
        ))}
      </div>
      <IconButton icon={ChevronRight} label={t('cards_laterMonth')} onClick={onForward} />
    </div>
  );
}
