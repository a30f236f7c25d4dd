import { ChevronDown, Maximize } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { buildKlineIntervalOptions } from '@/ui-kit/chart';
import { Icon } from '@/ui-kit/Icon';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { chooseInterval, useInterval } from '../settings/interval';
import { pickInterval } from './pickInterval';

/** Always at hand; the others are behind "more", or beside them on a wide screen. */
const QUICK = ['1m', '15m', '1H', '4H'];

const chip = (isSelected: boolean) =>
  `touch-target flex h-6 min-w-8 shrink-0 items-center justify-center gap-0.5 rounded px-1.5 text-12 transition-colors ${isSelected ? 'bg-fill font-medium' : 'text-secondary'}`;

/** The intervals of the candles, and the way to the whole screen. */
export function IntervalBar({ onFullScreen }: { readonly onFullScreen: () => void }) {
  const t = useText();
  const present = useInterval();
  const [isPicking, setPicking] = useState(false);
  const isQuick = QUICK.includes(present.key);
  const pick = async () => {
    setPicking(true);
    await pickInterval(present);
    setPicking(false);
  };
  return (
    <div className="flex h-9 items-center gap-1 px-3">
      <div className="[scrollbar-width:none] flex min-w-0 gap-1 overflow-x-auto">
        {buildKlineIntervalOptions().map((interval) => (
          <PressableSurface
            key={interval.key}
            aria-pressed={interval.key === present.key}
            onClick={() => chooseInterval(interval)}
            className={`${chip(interval.key === present.key)} ${QUICK.includes(interval.key) ? '' : 'hidden large:flex'}`}
          >
            {interval.showName}
          </PressableSurface>
        ))}
      </div>
      <PressableSurface
        aria-haspopup="dialog"
        aria-expanded={isPicking}
        onClick={pick}
        className={`${chip(!isQuick)} large:hidden`}
      >
        {isQuick ? t('kline_more') : present.showName}
        <Icon
          icon={ChevronDown}
          size={14}
          className={`transition-transform ${isPicking ? 'rotate-180' : ''}`}
        />
      </PressableSurface>
      <IconButton
        icon={Maximize}
        size="small"
        label={t('kline_fullScreen')}
        onClick={onFullScreen}
        className="ms-auto text-secondary"
      />
    </div>
  );
}
