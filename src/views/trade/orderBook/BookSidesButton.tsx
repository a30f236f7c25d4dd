import { useText } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';

/** Sides of an order book that are displayed. */
export type BookSides = 'both' | 'asks' | 'bids';

const CHOICES = [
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
    const chosen = await chooseOption({
      title: t('trade_spotSelectOrderBookFormat'),
      options: CHOICES.map((choice) => ({
        label: t(choice.text),
        leading: <SidesPicture sides={choice.sides} />,
      })),
      selected: CHOICES.findIndex((choice) => choice.sides === sides),
    });
    const next = chosen === undefined ? undefined : CHOICES[chosen];
    if (next) onChange(next.sides);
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
