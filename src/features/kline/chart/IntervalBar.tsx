/*
 * Lets the user pick the candle interval, either directly in a bar or from a grouped sheet. Both
 * ways end in setCandleInterval, and the bar reads the choice back through useCandleInterval, so
 * it holds no copy of it. The bar renders a button for every offered interval and leaves it to CSS
 * classes which of them are visible at a given width.
 */
import { ChevronDown, RotateCcw } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { l10nTranslate, useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import type { ChartController, TimeBar } from '@/ui-kit/chart';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { setCandleInterval, useCandleInterval, useOfferedIntervals } from '../settings/interval';

/**
 * Intervals that are always displayed. The others are behind "more" or, on wide screens, next to
 * these.
 */
const QUICK = ['1m', '15m', '1H', '4H'];

/**
 * Contains no display class on purpose: each button adds `flex` or `hidden` itself, and a fixed
 * one here would compete with those.
 */
const CHIP =
  'touch-target h-6 min-w-8 shrink-0 items-center justify-center gap-0.5 rounded px-1.5 text-12';

interface IntervalBarProps {
  /**
   * Keeps the other intervals behind "more", even on wide screens. Used for the full-screen chart.
   */
  readonly short?: boolean;
  readonly children?: ReactNode;
}

export function IntervalBar({ short = false, children }: IntervalBarProps) {
  const t = useText();
  const intervals = useOfferedIntervals();
  const selected = useCandleInterval();
  // Affects only the "more" button, which turns its arrow and reports itself as expanded while the
  // sheet is open.
  const [isChoosing, setChoosing] = useState(false);
  // Has to mirror the class of the "more" button below: where the other intervals are visible in
  // the bar, that button is hidden, and the other way round.
  const classOfOthers = short ? 'hidden' : 'large:flex hidden';
  // If the selected interval isn't one of the quick ones, its own button may be hidden. The "more"
  // button then shows its name and looks selected: with `5m` selected it would show that
  // interval's name, with `15m` just the text for "more".
  const isQuick = QUICK.includes(selected.key);
  const choose = async () => {
    setChoosing(true);
    // Waits until the sheet is closed. The result is undefined if nothing was picked, and the
    // interval then stays as it is.
    const interval = await chooseCandleInterval(intervals, selected);
    setChoosing(false);
    if (interval) setCandleInterval(interval);
  };
  return (
    <div className="flex h-9 shrink-0 items-center gap-1 px-3">
      {/* The padding is for the buttons' touch targets, which would be cut off otherwise. */}
      <div className="-my-2.5 flex min-w-0 gap-1 overflow-x-auto py-2.5 [scrollbar-width:none]">
        {intervals.map((interval) => (
          <ChoiceButton
            key={interval.key}
            selected={interval.key === selected.key}
            onClick={() => setCandleInterval(interval)}
            className={`${CHIP} ${QUICK.includes(interval.key) ? 'flex' : classOfOthers}`}
          >
            {interval.showName}
          </ChoiceButton>
        ))}
      </div>
      <ChoiceButton
        selected={!isQuick}
        aria-haspopup="dialog"
        aria-expanded={isChoosing}
        onClick={choose}
        className={`${CHIP} flex ${short ? '' : 'large:hidden'}`}
      >
        {isQuick ? t('kline_more') : selected.showName}
        <Icon
          icon={ChevronDown}
          size={14}
          className={`transition-transform ${isChoosing ? 'rotate-180' : ''}`}
        />
      </ChoiceButton>
      <span className="ms-auto flex gap-4">{children}</span>
    </div>
  );
}

/**
 * The case of the last letter matters: `1m` belongs to the first group and `1M` to the last. No
 * key matches two groups, so no interval is listed twice, but a new kind of key needs a matching
 * group to appear in the sheet at all.
 */
const GROUPS = [
  { title: 'market_timeSpanMinute', matches: (key: string) => key === 'Time' || key.endsWith('m') },
  { title: 'market_timeSpanHour', matches: (key: string) => key.endsWith('H') },
  { title: 'market_timeSpanOther', matches: (key: string) => /[DWM]$/.test(key) },
] as const;

/**
 * Lets the user choose from all intervals, in groups. Resolves to undefined if they close the
 * sheet.
 */
export const chooseCandleInterval = (intervals: readonly TimeBar[], selected: TimeBar) =>
  openSheet<TimeBar>({
    title: l10nTranslate('kline_interval'),
    // Picking an interval passes it to `close`, which makes it the result of the sheet. Applying
    // it is left to the caller.
    content: (close) => (
      <div data-testid="kline_time_selector" className="space-y-4">
        {GROUPS.map(({ title, matches }) => (
          <section key={title}>
            <h3 className="mb-2 text-12 text-tertiary">{l10nTranslate(title)}</h3>
            <div className="grid grid-cols-4 gap-3">
              {intervals
                .filter(({ key }) => matches(key))
                .map((interval) => (
                  <ChoiceButton
                    key={interval.key}
                    selected={interval.key === selected.key}
                    onClick={() => close(interval)}
                    className="h-10 truncate rounded-lg border px-1 text-14"
                  >
                    {interval.showName}
                  </ChoiceButton>
                ))}
            </div>
          </section>
        ))}
      </div>
    ),
  });

/**
 * Returns to the newest candles and the automatic price scale. There is no other way to undo manual
 * scaling.
 */
export function ResetChartButton({ chart }: { readonly chart: ChartController }) {
  const t = useText();
  return (
    <IconButton
      icon={RotateCcw}
      size="small"
      label={t('kline_resetView')}
      onClick={() => chart.viewport.resetToLatest()}
      className="text-secondary"
    />
  );
}
