import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { Icon } from '@/ui-kit/Icon';
import { chooseInterval, useInterval, useOfferedIntervals } from '../settings/interval';
import { pickInterval } from './pickInterval';

/** Always at hand; the others are behind "more", or beside them on a wide screen. */
const QUICK = ['1m', '15m', '1H', '4H'];

const CHIP =
  'touch-target h-6 min-w-8 shrink-0 items-center justify-center gap-0.5 rounded px-1.5 text-12';

/** The intervals of the candles. */
export function IntervalBar({ children }: { readonly children?: ReactNode }) {
  const t = useText();
  const intervals = useOfferedIntervals();
  const present = useInterval();
  const [isPicking, setPicking] = useState(false);
  const isQuick = QUICK.includes(present.key);
  const pick = async () => {
    setPicking(true);
    const chosen = await pickInterval(intervals, present);
    setPicking(false);
    if (chosen) chooseInterval(chosen);
  };
  return (
    <div className="flex h-9 shrink-0 items-center gap-1 px-3">
      <div className="flex min-w-0 gap-1 overflow-x-auto [scrollbar-width:none]">
        {intervals.map((interval) => (
          <Choice
            key={interval.key}
            chosen={interval.key === present.key}
            onClick={() => chooseInterval(interval)}
            className={`${CHIP} ${QUICK.includes(interval.key) ? 'flex' : 'large:flex hidden'}`}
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
        className={`${CHIP} flex large:hidden`}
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
