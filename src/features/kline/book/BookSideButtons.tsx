/*
 * Draws three small buttons that choose which sides of the order book are shown. The choice lives
 * in the store of `bookSides`, not in this component: a press writes to it, and the hook then
 * renders the buttons again with the new one marked.
 */
import { useText } from '@/texts';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { type BookSides, chooseBookSides, useBookSides } from './bookSides';

const BUTTONS = [
  { sides: 'both', text: 'market_bothSides' },
  { sides: 'asks', text: 'market_askSide' },
  { sides: 'bids', text: 'market_bidSide' },
] as const;

/**
 * A side that the button leaves out keeps a grey bar, so all icons have the same shape.
 */
const bar = (isShown: boolean, colour: string) =>
  `h-1.5 w-3.5 rounded-xs ${isShown ? colour : 'bg-fill-strong'}`;

/** Each shows in small what it leads to. */
export function BookSideButtons() {
  const t = useText();
  const present = useBookSides();
  // For the 'asks' button the upper bar is coloured and the lower one grey; 'both' colours the
  // two.
  const shows = (button: BookSides, side: BookSides) => button === 'both' || button === side;
  return (
    <div className="flex gap-3">
      {BUTTONS.map(({ sides, text }) => (
        <PressableSurface
          key={sides}
          aria-label={t(text)}
          aria-pressed={sides === present}
          onClick={() => chooseBookSides(sides)}
          className={`touch-target grid size-6 place-content-center gap-0.5 rounded border ${sides === present ? 'border-current' : 'border-line'}`}
        >
          <span className={bar(shows(sides, 'asks'), 'bg-fall')} />
          <span className={bar(shows(sides, 'bids'), 'bg-rise')} />
        </PressableSurface>
      ))}
    </div>
  );
}
