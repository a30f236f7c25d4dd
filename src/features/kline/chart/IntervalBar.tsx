import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { chooseInterval, useInterval, useOfferedIntervals } from '../settings/interval';
import { pickInterval } from './pickInterval';

/** Always at hand; the others are behind "more", or beside them on a wide screen. */
const QUICK = ['1m', '15m', '1H', '4H'];

const chip = (isSelected: boolean) =>
  `touch-target h-6 min-w-8 shrink-0 items-center justify-center gap-0.5 rounded px-1.5 text-12 transition-colors ${isSelected ? 'bg-fill font-medium' : 'text-secondary'}`;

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
          <PressableSurface
            key={interval.key}
            aria-pressed={interval.key === present.key}
            onClick={() => chooseInterval(interval)}
            className={`${chip(interval.key === present.key)} ${QUICK.includes(interval.key) ? 'flex' : 'large:flex hidden'}`}
          >
            {interval.showName}
          </PressableSurface>
        ))}
      </div>
      <PressableSurface
        aria-haspopup="dialog"
        aria-expanded={isPicking}
        onClick={pick}
        className={`${chip(!isQuick)} flex large:hidden`}
      >
        {isQuick ? t('kline_more') : present.showName}
        <Icon
          icon={ChevronDown}
          size={14}
          className={`transition-transform ${isPicking ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      <span className="ms-auto flex gap-4">{children}</span>
    </div>
  );
}
