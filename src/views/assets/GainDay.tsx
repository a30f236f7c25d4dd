import { HIDDEN_AMOUNT } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact } from '@/lib/numbers';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';

const GROUNDS: Readonly<Record<number, string>> = {
  [-1]: 'bg-fall/20 dark:bg-fall/30',
  0: 'bg-fill text-secondary',
  1: 'bg-rise/20 dark:bg-rise/30',
};

/** Three digits are what a day has room for: "+1.23K", "+57.9", "-0.12". */
function dayGainText(gain: string): string {
  const value = toDecimalOrZero(gain);
  if (value.isZero()) return '0';
  const size = value.abs();
  const places = size.gte(1000) ? 2 : size.gte(100) ? 0 : size.gte(10) ? 1 : 2;
  return `${value.gt(0) ? '+' : ''}${formatCompact(value, places)}`;
}

interface GainDayProps {
  readonly day: Date;
  /** Nothing for a day of which nothing is known. */
  readonly gain?: string | undefined;
  readonly isHidden?: boolean;
}

/** For a `MonthCalendar`: a day, and what it has earned. */
export function GainDay({ day, gain, isHidden = false }: GainDayProps) {
  const sign = isHidden ? 0 : toDecimalOrZero(gain).cmp(0);
  return (
    <div
      className={`flex h-full flex-col items-center justify-center gap-0.5 rounded-md px-0.5 ${gain === undefined ? '' : GROUNDS[sign]}`}
    >
      <span className="font-medium text-12 tabular-nums">{day.getDate()}</span>
      {gain !== undefined && (
        <ShrinkText min={9} className="max-w-full text-11 tabular-nums">
          <bdi>{isHidden ? HIDDEN_AMOUNT : dayGainText(gain)}</bdi>
        </ShrinkText>
      )}
    </div>
  );
}
