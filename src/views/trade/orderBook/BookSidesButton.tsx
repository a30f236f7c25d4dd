import { useText } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/** Sides of an order book that are displayed. */
export type BookSides = 'both' | 'asks' | 'bids';

const OPTIONS = [
  { sides: 'both', text: 'trade_defaultValue' },
  { sides: 'asks', text: 'trade_askSide' },
  { sides: 'bids', text: 'trade_bidSide' },
] as const;

interface BookSidesButtonProps {
  readonly sides: BookSides;
  readonly onChange: (sides: BookSides) => void;
}

/** Button with a small picture of the displayed sides. Lets the user choose others. */
export function BookSidesButton({ sides, onChange }: BookSidesButtonProps) {
  const t = useText();
  const change = async () => {
    const selectedIndex = await chooseOption({
      title: t('trade_spotSelectOrderBookFormat'),
      options: OPTIONS.map((option) => ({
        label: t(option.text),
        leading: <SidesPicture sides={option.sides} />,
      })),
      selected: OPTIONS.findIndex((option) => option.sides === sides),
    });
    const selected = selectedIndex === undefined ? undefined : OPTIONS[selectedIndex];
    if (selected) onChange(selected.sides);
  };
  return (
    <PressableSurface
      aria-label={t('trade_spotSelectOrderBookFormat')}
      aria-haspopup="dialog"
      onClick={change}
      className="touch-target shrink-0 rounded"
    >
      <SidesPicture sides={sides} />
    </PressableSurface>
  );
}

const SidesPicture = ({ sides }: Pick<BookSidesButtonProps, 'sides'>) => (
  <span className="grid size-6 shrink-0 place-content-center gap-0.5 rounded bg-fill">
    <span className={`h-1.25 w-3.5 rounded-xs ${sides === 'bids' ? 'bg-rise' : 'bg-fall'}`} />
    <span className={`h-1.25 w-3.5 rounded-xs ${sides === 'asks' ? 'bg-fall' : 'bg-rise'}`} />
  </span>
);
