import type { Side } from '@/lib/futures';
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

interface SideSwitchProps {
  readonly side: Side;
  readonly onChange: (side: Side) => void;
}

const SIDES = [
  { side: 'long', textKey: 'trade_makeLong', colour: 'bg-rise' },
  { side: 'short', textKey: 'trade_makeShort', colour: 'bg-fall' },
] as const;

export function SideSwitch({ side: selectedSide, onChange }: SideSwitchProps) {
  const t = useText();
  return (
    <div className="flex rounded-[10px] bg-fill p-0.5">
      {SIDES.map(({ side, textKey, colour }) => (
        <PressableSurface
          key={side}
          aria-pressed={side === selectedSide}
          onClick={() => side !== selectedSide && onChange(side)}
          className={`touch-target h-9 flex-1 truncate rounded-lg px-2 font-medium text-14 ${side === selectedSide ? `${colour} text-white in-data-[vision=cvd]:text-black` : 'text-secondary'}`}
        >
          {t(textKey)}
        </PressableSurface>
      ))}
    </div>
  );
}
