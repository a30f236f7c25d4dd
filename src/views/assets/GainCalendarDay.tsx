/*
 * Draws a calendar day whose background shows the sign of its gain, with a short amount below the
 * date. A day without data gets only its date, while a gain of zero gets a neutral background and
 * "0".
 */
import { HIDDEN_AMOUNT } from '@/data/assets/display';
import { toDecimalOrZero } from '@/lib/decimal';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { shortGainText } from './gainTexts';

/**
 * Keys are the results of `cmp(0)`: a gain of "-0.12" gives -1 and so the colour for a fall.
 */
const BACKGROUNDS: Readonly<Record<number, string>> = {
  [-1]: 'bg-fall/20 dark:bg-fall/30',
  0: 'bg-fill text-secondary',
  1: 'bg-rise/20 dark:bg-rise/30',
};

interface GainCalendarDayProps {
  readonly day: Date;
  /** Undefined for a day without data. */
  readonly gain?: string | undefined;
  readonly isHidden?: boolean;
}

/** Content of a day in a `MonthCalendar`: its date, and the profit or loss. */
export function GainCalendarDay({ day, gain, isHidden = false }: GainCalendarDayProps) {
  // Hidden amounts count as 0, as the colour would otherwise still reveal a profit or loss.
  const sign = isHidden ? 0 : toDecimalOrZero(gain).cmp(0);
  return (
    <div
      className={`flex h-full flex-col items-center justify-center gap-0.5 rounded-md px-0.5 ${gain === undefined ? '' : BACKGROUNDS[sign]}`}
    >
      <span className="font-medium text-12 tabular-nums">{day.getDate()}</span>
      {gain !== undefined && (
        <ShrinkText className="max-w-full text-12 tabular-nums">
          <bdi>
            {isHidden ? HIDDEN_AMOUNT : toDecimalOrZero(gain).isZero() ? '0' : shortGainText(gain)}
          </bdi>
        </ShrinkText>
      )}
    </div>
  );
}
