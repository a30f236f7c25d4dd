import { ChevronDown, RotateCcw } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { l10nTranslate, useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import type { ChartController, TimeBar } from '@/ui-kit/chart';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { chooseInterval, useInterval, useOfferedIntervals } from '../settings/interval';

/** Always at hand; the others are behind "more", or beside them where there is room. */
const QUICK = ['1m', '15m', '1H', '4H'];

const CHIP =
  'touch-target h-6 min-w-8 shrink-0 items-center justify-center gap-0.5 rounded px-1.5 text-12';

interface IntervalBarProps {
  /** Also on a wide screen: the chart has it to itself. */
  readonly short?: boolean;
  readonly children?: ReactNode;
}

/** The intervals of the candles. */
export function IntervalBar({ short = false, children }: IntervalBarProps) {
  const t = useText();
  const intervals = useOfferedIntervals();
  const present = useInterval();
  const [isPicking, setPicking] = useState(false);
  const others = short ? 'hidden' : 'large:flex hidden';
  const isQuick = QUICK.includes(present.key);
  const pick = async () => {
    setPicking(true);
    const chosen = await pickInterval(intervals, present);
    setPicking(false);
    if (chosen) chooseInterval(chosen);
  };
  return (
    <div className="flex h-9 shrink-0 items-center gap-1 px-3">
      {/* The room above and below belongs to what a thumb hits. */}
      <div className="-my-2.5 flex min-w-0 gap-1 overflow-x-auto py-2.5 [scrollbar-width:none]">
        {intervals.map((interval) => (
          <Choice
            key={interval.key}
            chosen={interval.key === present.key}
            onClick={() => chooseInterval(interval)}
            className={`${CHIP} ${QUICK.includes(interval.key) ? 'flex' : others}`}
          >
            {interval.showName}
          </Choice>
        ))}
      </div>
      <Choice
        chosen={!isQuick}
        aria-haspopup="dialog"
        aria-expanded={isPicking}
        onClick={pick}
        className={`${CHIP} flex ${short ? '' : 'large:hidden'}`}
      >
        {isQuick ? t('kline_more') : present.showName}
        <Icon
          icon={ChevronDown}
          size={14}
          className={`transition-transform ${isPicking ? 'rotate-180' : ''}`}
        />
      </Choice>
      <span className="ms-auto flex gap-4">{children}</span>
    </div>
  );
}

const GROUPS = [
  { title: 'market_timeSpanMinute', holds: (key: string) => key === 'Time' || key.endsWith('m') },
  { title: 'market_timeSpanHour', holds: (key: string) => key.endsWith('H') },
  { title: 'market_timeSpanOther', holds: (key: string) => /[DWM]$/.test(key) },
] as const;

/** Offers all intervals in groups. Undefined when the present one stays. */
export const pickInterval = (intervals: readonly TimeBar[], present: TimeBar) =>
  openSheet<TimeBar>({
    title: l10nTranslate('kline_interval'),
    content: (close) => (
      <div data-testid="kline_time_selector" className="space-y-4">
        {GROUPS.map(({ title, holds }) => (
          <section key={title}>
            <h3 className="mb-2 text-12 text-tertiary">{l10nTranslate(title)}</h3>
            <div className="grid grid-cols-4 gap-3">
              {intervals
                .filter(({ key }) => holds(key))
                .map((interval) => (
                  <Choice
                    key={interval.key}
                    chosen={interval.key === present.key}
                    onClick={() => close(interval)}
                    className="h-10 truncate rounded-lg border px-1 text-14"
                  >
                    {interval.showName}
                  </Choice>
                ))}
            </div>
          </section>
        ))}
      </div>
    ),
  });

/** Back to the newest candles, with prices that fit the chart: a hand-made scale goes no other way. */
export function ResetButton({ chart }: { readonly chart: ChartController }) {
  const t = useText();
  return (
    <IconButton
      icon={RotateCcw}
      size="small"
      label={t('kline_resetView')}
      onClick={() => chart.view.resetToLatest()}
      className="text-secondary"
    />
  );
}
